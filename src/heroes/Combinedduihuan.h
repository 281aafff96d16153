#pragma once

#include "toolkit/TransformPanel.h"

class GameCard;

// A fusion card of the player beside the better one for which he can exchange it.
class Combinedduihuan : public TransformPanel {
public:
    explicit Combinedduihuan(std::string card)
        : TransformPanel({.title = "title_evolution", .button = "btn_evolution_a", .help = "groupevo"}),
          _curHero(std::move(card))
    {
    }

protected:
    std::string& subject() override { return _curHero; }
    Side before() override;
    Side after() override;
    std::vector<Material> materials() override;
    std::string refusal() override;
    Ref<BaseController> send() override;
    void leave() override;

private:
    Value card() const;
    Value target() const;
    Side side(const Ref<GameCard>& picture, const Value& cardId, const Value& name) const;

    std::string _curHero;
};

#pragma once

#include "heroes/FormWay.h"
#include "toolkit/TransformPanel.h"

// A hero of the player beside his next form: what he gains, and what it takes.
class FormPanel : public TransformPanel {
protected:
    // `hero` is an owned card id, or empty.
    FormPanel(Look look, const FormWay& way, double cardScale, std::string hero)
        : TransformPanel(std::move(look)), _way(way), _cardScale(cardScale), _curHero(std::move(hero))
    {
    }

    std::string& subject() override { return _curHero; }
    Side before() override;
    Side after() override;
    std::vector<Material> materials() override;
    std::string refusal() override;
    void leave() override;

    virtual std::string lastForm() const = 0; // what the player reads when there is no further one
    virtual std::string levelTooLow() const = 0;

private:
    Ref<CardObject> hero() const;

    const FormWay& _way;
    const double _cardScale;
    std::string _curHero;
};

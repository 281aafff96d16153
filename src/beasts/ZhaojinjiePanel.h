#pragma once

#include "toolkit/TransformPanel.h"

class summonCard;

// Brings a summon to its next form, for items.
class ZhaojinjiePanel : public TransformPanel {
public:
    explicit ZhaojinjiePanel(std::string summon); // owned id

protected:
    void build() override;
    std::string& subject() override { return _summon; }
    Side before() override;
    Side after() override;
    std::vector<Material> materials() override;
    Ref<BaseController> send() override;
    void leave() override;

private:
    Value summon() const;
    int nextLevel() const;
    Value nextForm() const; // its row; null: there is none
    Side sideOf(const Ref<summonCard>& card, const Value& name, const Value& skill) const;

    std::string _summon;
};

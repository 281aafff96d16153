#pragma once

#include "items/OwnedRow.h"
#include "items/PieceChangePanel.h"

// A worn piece of equipment awakens once more: it gives more, and in time it begins to glow.
class JuexingEquipSmeltPanel : public PieceChangePanel {
public:
    explicit JuexingEquipSmeltPanel(int piece);

protected:
    Side before() override { return sideAt(0); }
    Side after() override;
    std::vector<Material> materials() override;
    bool isFreeCopy(const EquipObject& copy) const override;
    Ref<BaseController> send() override;
    void leave() override;

private:
    Side sideAt(int awakenings) const; // from now on
};

// A worn piece that can still awaken, with the values that its awakenings raise.
class EquipjuexingView : public OwnedRow {
public:
    using OwnedRow::OwnedRow;

protected:
    void build() override;
    std::vector<std::string> values() const override;
};

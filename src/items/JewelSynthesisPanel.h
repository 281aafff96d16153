#pragma once

#include "items/OwnedRow.h"
#include "toolkit/PickerPanel.h"

#include <array>
#include <functional>

class GameProgressBar;
class QuadText;

// One jewel grows by taking in up to four others. The player chooses them one by one, or lets the weakest ones
// be chosen, and sees beforehand how much experience they bring.
class JewelSynthesisPanel : public BasePanel {
public:
    // `equip` is the owned id of the piece whose sockets the exit leads to, `jewel` that of the one that grows.
    explicit JewelSynthesisPanel(int equip, int jewel = 0) : BasePanel(0, 473), _curEquipId(equip), _mainJewelID(jewel)
    {
    }

    Value shownNow(const Value& opened) const override;

protected:
    void build() override;

private:
    static constexpr int MainSlot = 4; // behind those of the eaten jewels

    void addPlaces();
    void gotoSelectJewel(int slot);
    void refreshDatas(int slot, int jewel); // 0 empties the slot
    void showMainJewel();
    void showEatenJewels();
    void showExperience(); // with what the eaten ones will bring
    void fillUp();
    void merge();
    void playEffect(bool hasLevelledUp);

    const int _curEquipId;
    int _mainJewelID; // 0: none
    std::array<int, MainSlot> _eatJewelIDsArray{};

    Ref<BaseSprite> _main, _values;
    Ref<BaseChooser> _eaten;
    Ref<GameProgressBar> _bar;
    Ref<QuadText> _exp;
    Ref<BasePanel> _picker; // over the screen
};

// A place for a jewel that will be eaten. The record's `info` is its owned id, or 0.
class JewelSynthesisView : public BaseView {
public:
    JewelSynthesisView(int dataIndex, Value place, Action tapped)
        : BaseView(dataIndex, std::move(place)), _tapped(std::move(tapped))
    {
    }

protected:
    void build() override;

private:
    Action _tapped;
};

// Lies over the screen while the player chooses a jewel for one of its places. From a place that is taken he
// can only take the jewel out.
class JewelSynthesisListPanel : public PickerPanel {
public:
    using Pick = std::function<void(int jewel)>; // 0: takes it out

    // `placed` are the jewels that lie in a place already, `current` is the one in this place.
    JewelSynthesisListPanel(int current, std::vector<int> placed, Pick pick);

protected:
    void build() override;
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& jewel) override;
    void leave() override { dispose(); }

private:
    const int _current;
    const std::vector<int> _placed;
    const Pick _pick;
};

class JewelSynthesisListView : public OwnedRow {
public:
    JewelSynthesisListView(int dataIndex, Value jewel, bool isPlaced, Action tapped)
        : OwnedRow(dataIndex, std::move(jewel)), _isPlaced(isPlaced), _tapped(std::move(tapped))
    {
    }

protected:
    void build() override;

private:
    const bool _isPlaced;
    const Action _tapped;
};

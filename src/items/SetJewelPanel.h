#pragma once

#include "items/HeroEquipPicker.h"
#include "items/OwnedRow.h"
#include "toolkit/PickerPanel.h"

// The three sockets of a piece of equipment, with what the jewels in them give. A tap on a socket leads to the
// jewels that fit it.
class SetJewelPanel : public BasePanel {
public:
    explicit SetJewelPanel(int equip) : BasePanel(0, 488), _curEquipId(equip) { }

protected:
    void build() override;

private:
    void addSocket(int socket, const Ref<JewelObject>& jewel);

    const int _curEquipId; // owned id
};

// What a hero wears, on the way to the sockets.
class JewelEquipListPanel : public HeroEquipPicker {
public:
    explicit JewelEquipListPanel(std::string hero);

protected:
    Ref<BaseView> row(int slot, const Value& piece) override;
};

class EquipJewelView : public OwnedRow {
public:
    using OwnedRow::OwnedRow;

protected:
    void build() override;
};

// The jewels that fit a socket. One that is set has to come out before another takes its place.
class JewelListPanel : public PickerPanel {
public:
    JewelListPanel(int socket, int equip);

protected:
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& jewel) override;
    void leave() override;

private:
    const int _type; // the socket's place, which is the colour of its jewels
    const int _equip_id; // owned id
};

// One of them. Its button sets it into the socket, or takes it out, and the sockets show what has come of it.
class JewelView : public OwnedRow {
public:
    JewelView(int dataIndex, Value jewel, int equip) : OwnedRow(dataIndex, std::move(jewel)), _equip_id(equip) { }

protected:
    void build() override;

private:
    void toggle();

    const int _equip_id;
};

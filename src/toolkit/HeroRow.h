#pragma once

#include "toolkit/BaseView.h"
#include "toolkit/Frames.h"

// A hero in a list: his portrait, and beside it his name and level. A tap picks him. Use it as it is,
// or add what the list tells about him:
//
//     class SkillRow : public HeroRow {
//         using HeroRow::HeroRow;
//         void build() override
//         {
//             HeroRow::build();
//             addShadowedText(180, 40, 90, -20, "Ready", 34, 0x00ff00);  // right of the names
//             if (config["lock"].truthy())
//                 putImage("equip_use", -250, -25);
//         }
//     };
//
//     Ref<BaseView> row(int slot, const Value& hero) override
//     {
//         return make<SkillRow>(slot, hero, [hero] { hub().open("addGrowPanel", hero["id"]); });
//     }
class HeroRow : public BaseView {
public:
    static constexpr double Height = 110; // the pitch of such rows

    // A tap on the portrait also opens the hero's sheet, unless told otherwise. During the tutorial it
    // never does: the sheet would cover what comes next.
    HeroRow(int dataIndex, Value config, Action picked = {}, OnTap onPortrait = OnTap::Explains)
        : BaseView(dataIndex, std::move(config)), _picked(std::move(picked)), _onPortrait(onPortrait)
    {
    }

protected:
    void build() override;
    virtual Ref<GameFrame> portrait() const; // rows of others than heroes have their own

    Ref<Image> _plate;
    Ref<GameFrame> _portrait;

private:
    Action _picked;
    OnTap _onPortrait;
};

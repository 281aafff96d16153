#pragma once

#include "toolkit/BaseView.h"
#include "toolkit/Frames.h"

// Another player in a list: his portrait on the left, and beside it one line below the other what is
// told of him. Each kind of row adds its buttons and marks:
//
//     class MemberView : public PlayerRow {
//     public:
//         MemberView(int dataIndex, Value config) : PlayerRow(dataIndex, std::move(config), NationLook) { }
//
//     protected:
//         void build() override
//         {
//             PlayerRow::build();
//             tell({nameWithServer(), level()});
//             setBtn(240, 0, "btn_vote", [this] { vote(); });
//         }
//     };
class PlayerRow : public BaseView {
public:
    struct Look {
        std::string plate = "point_bg";
        HeroFrame portrait = HeroFrame::Small; // of `displayCard`; a tap on it does nothing by itself
        double portraitX = -232;
        double lineWidth = 250, lineHeight = 36, fontSize = 28;
        bool isShadowed = true;
    };
    static const Look NationLook; // the rows of the country war

    PlayerRow(int dataIndex, Value config, Look look) : BaseView(dataIndex, std::move(config)), _look(std::move(look))
    {
    }

protected:
    void build() override;

    void tell(const std::vector<std::string>& lines);
    std::string nameWithServer() const; // "[s1]Bellwether"
    std::string level() const; // "LV:12"

    Ref<GameFrame> _portrait;

private:
    Look _look;
};

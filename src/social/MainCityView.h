#pragma once

#include "toolkit/BaseSprite.h"

class NationPage;

// The country whose capital the player has tapped: one of four pages between two arrows, over the dimmed map. Only its
// members may turn the pages; everybody else reads the first one.
//
// The frame has the ground, the title and the way back. To add a page, derive from `NationPage`, place everything from
// the middle of the screen's upper edge between PageTop and PageBottom, and name the class in the table `Pages` of
// MainCityView.cpp:
//
//     // Who belongs to this country.
//     class NationMembersView : public NationPage {
//     public:
//         using NationPage::NationPage;
//
//     protected:
//         void build() override
//         {
//             NationPage::build();
//             const auto request = make<NationalWarController>();
//             request->callback = whileAlive(this, [this](const Value& reply) { show(reply["members"]); });
//             request->getMembers(countryId);
//         }
//     };
//
// A page is made anew each time it is turned to, and gone when the player leaves it: text fields and dialogs that lie
// in it go with it.
class MainCityView : public BaseSprite {
public:
    static constexpr double PageTop = 95, PageBottom = 880;

    explicit MainCityView(Value countryId) : _countryId(std::move(countryId)) { }

protected:
    void build() override;

private:
    void showPage();
    void turn(int pages);

    const Value _countryId;
    int _index = 0;
    Ref<BaseSprite> _content; // the title and the page
    Ref<NationPage> _page;
};

class NationPage : public BaseSprite {
public:
    explicit NationPage(Value countryId) : countryId(std::move(countryId)) { }

    Value country() const; // its record, as the server has last told it
    bool isOwnCountry() const;

protected:
    const Value countryId;
};

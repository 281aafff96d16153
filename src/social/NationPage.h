#pragma once

#include "toolkit/BaseSprite.h"

// One of the pages that `MainCityView` shows of a country. Places count from the middle of the screen's upper edge, and
// a page has the room between the heights 95 and 880. To add one, derive from this and name the class in the table
// `Pages` of MainCityView.cpp:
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
class NationPage : public BaseSprite {
public:
    explicit NationPage(Value countryId) : countryId(std::move(countryId)) { }

    Value country() const; // its record, as the server has last told it
    bool isOwnCountry() const;

protected:
    const Value countryId;
};

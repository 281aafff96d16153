#pragma once

#include "toolkit/BaseSprite.h"

class NationPage;

// The country whose capital the player has tapped: one of four pages between two arrows, over the dimmed map. Only its
// members may turn the pages; everybody else reads the first one. It has the ground, the title and the way back.
class MainCityView : public BaseSprite {
public:
    explicit MainCityView(Value countryId) : _countryId(std::move(countryId)) { }

    void refreshView(); // makes its page anew

protected:
    void build() override;

private:
    void turn(int pages);

    const Value _countryId;
    int _index = 0;
    Ref<BaseSprite> _content; // the title and the page
    Ref<NationPage> _page;
};

#include "social/MainCityView.h"

#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "social/ElectionView.h"
#include "social/NationInformationView.h"
#include "social/NationMembersView.h"
#include "social/ScienceView.h"
#include "toolkit/GameButton.h"

#include <iterator>

namespace {

constexpr int MembersOnly = 19147; // text

// From the middle of the screen's upper edge, in design units.
constexpr double GroundY = 525, TitleY = 45, ArrowX = 200;
constexpr Point BackPlace{0, 917};
constexpr double Darkness = 0.4;

template <class View>
Ref<NationPage> makePage(const Value& countryId)
{
    return make<View>(countryId);
}

constexpr struct {
    const char* title;
    Ref<NationPage> (*make)(const Value& countryId);
} Pages[] = {
    {"tf_nationalinfo", makePage<NationInformationView>},
    {"tf_member", makePage<NationMembersView>},
    {"tf_science", makePage<ScienceView>},
    {"tf_election", makePage<ElectionView>},
};

}

void MainCityView::build()
{
    BaseSprite::build();
    coverScreen(Darkness);
    putImage("infoView_bg", 0, GroundY);
    putImage("title_bg", 0, TitleY);
    putImage("title3", 0, TitleY);
    setBtn(-ArrowX, TitleY, "leftarrow", [this] { turn(-1); });
    setBtn(ArrowX, TitleY, "rightarrow", [this] { turn(1); });
    setBtn(BackPlace.x, BackPlace.y, "btn_back", [this] { dispose(); });
    _content = put(make<BaseSprite>());
    refreshView();
}

void MainCityView::refreshView()
{
    _content->disposeChildren();
    _content->putImage(Pages[_index].title, 0, TitleY);
    _page = _content->put(Pages[_index].make(_countryId));
}

void MainCityView::turn(int pages)
{
    if (!_page->isOwnCountry()) {
        stage().addMsgboxPanel(getText(MembersOnly), Box::Ok);
        return;
    }
    _index = (_index + pages + std::ssize(Pages)) % std::ssize(Pages);
    refreshView();
}

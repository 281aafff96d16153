#include "heroes/ExtractCardPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "engine/display/Image.h"
#include "toolkit/Frames.h"
#include "toolkit/GameButton.h"

namespace {

// In design units.
constexpr Point BackPlace{250, -330};
constexpr double RowHeight = 113, ListTop = -290, ListWidth = 600, ListHeight = 550;

class ExtractCardView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override
    {
        BaseView::build();
        putImage("point_bg");
        put(heroFrame(Value::object({{"card_id", config["id"]}})), -232);
        addShadowedText(400, 40, -165, -20, config["name"].text(), 32);
    }
};

std::vector<Value> heroesToDraw()
{
    std::vector<Value> heroes;
    const int level = DataModel::userObject->level;
    DataModel::cardList.each([&](std::string_view, const Value& hero) {
        if (hero["cardLevel"].isSet() && hero["cardLevel"].toInt() <= level && hero["cardRate"].isSet())
            heroes.push_back(hero);
    });
    return heroes;
}

} // namespace

void ExtractCardPanel::build()
{
    ListPanel::build();
    addHeader({.title = "title_extract", .frame = ""});
    PngBtn(BackPlace.x, BackPlace.y, "com_back2", [] { hub().open("addExtractPanel"); });
    putList(rowsOf<ExtractCardView>(), RowHeight, ListTop, ListWidth, ListHeight);
    _list->setData(heroesToDraw());
}

#include "toolkit/ScrollPanel.h"
#include "core/DataModel.h"
#include "core/records/CardObject.h"
#include "engine/data/Json.h"
#include "engine/data/SortRows.h"
#include "toolkit/GameAssetManager.h"

#include <gtest/gtest.h>

namespace {

// A row without pictures.
class PlainRow : public BaseView {
    using BaseView::BaseView;
};

class Strip : public ScrollChoosePannel {
public:
    Strip() : ScrollChoosePannel(rowsOf<PlainRow>()) { }
    BaseChooser& list() { return *_scrollChooser; }
};

std::string marked()
{
    std::string ids;
    DataModel::roleCardList.each([&](std::string_view id, const Value& card) {
        if (card["isChoose"].truthy())
            ids += std::string(id) + ' ';
    });
    return ids;
}

TEST(HeroStrip, MarksOneHeroWhicheverPageShowsHim)
{
    GameAssetManager manager(1);
    DataModel::reset();
    DataModel::userObject = make<UserObject>();
    for (int id = 1; id <= 11; ++id) {
        const auto card = make<CardObject>();
        card->id = card->card_id = id;
        card->place = -1;
        DataModel::roleCardList.set(id, card);
    }
    ScrollPanel::curHeroId = "11";
    const auto strip = make<Strip>();
    strip->setItems(DataModel::roleCardList);
    strip->refreshChooser();
    EXPECT_EQ(strip->list().curPageIndex, 2);
    EXPECT_EQ(marked(), "11 ");

    strip->list().setPage(0);
    strip->refreshChooser(strip->list().viewList[1].get());
    EXPECT_EQ(strip->list().curPageIndex, 0);
    EXPECT_EQ(marked(), "2 ");
    EXPECT_EQ(ScrollPanel::curHeroId, "2");

    strip->list().setPage(2);
    strip->refreshChooser(strip->list().viewList[2].get());
    EXPECT_EQ(marked(), "11 ");

    ScrollPanel::curHeroId = "77"; // sold meanwhile
    strip->refreshChooser();
    EXPECT_EQ(strip->list().curPageIndex, 0);
    EXPECT_EQ(marked(), "");
    DataModel::reset();
}

TEST(SortRows, ComparesFieldByField)
{
    auto rows = parseJson(R"([
        {"id": "a", "place": -1, "card": 9, "level": 10}, {"id": "b", "place": -1, "card": 10, "level": 1},
        {"id": "c", "place": 0, "card": 3, "level": 1}, {"id": "d", "place": 2, "card": 4, "level": 1},
        {"id": "e", "place": -1, "card": "9", "level": 9}, {"id": "f", "place": -1, "card": 10, "level": 1}])")
                    ->items();
    sortRows(rows, {{"place", SortBy::TextDown}, {"card", SortBy::Number}, {"level", SortBy::TextDown}});
    std::string order;
    for (const Value& row : rows)
        order += row["id"].text();
    EXPECT_EQ(order, "dceabf");
}

} // namespace

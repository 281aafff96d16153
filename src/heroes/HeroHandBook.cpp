#include "heroes/HeroHandBook.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "engine/data/SortRows.h"
#include "engine/display/Image.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameFrame.h"
#include "toolkit/RareHandler.h"
#include "toolkit/ScrollContainer.h"

#include <unordered_set>

namespace {

constexpr int HeroesInLine = 4, HeroesOnPage = 16;

// From the panel's origin, in design units.
constexpr double BookTop = -200, BookWidth = 520, BookHeight = 500;
constexpr double CellWidth = 116, CellHeight = 118;
constexpr double ArrowX = 290, ArrowY = 70;
constexpr double FooterY = 335;

// A portrait of the album.
class HeroBookView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override
    {
        BaseView::build();
        const Value id = config["id"];
        setFremeB("scroll_hero_" + config["className"].text(), 0, 0, RareHandler::getCardItemRareSmall(id))
            ->heroImageBig();
        onTap(*this, [id] { hub().open("addHeroBookInfo", Value::object({{"hid", id.text()}})); });
    }
};

} // namespace

std::vector<Value> HeroHandBook::heroes()
{
    std::vector<Value> rows = DataModel::cardList.items(), listed;
    std::erase_if(rows, [](const Value& row) { return !row["isBook"].isSet(); });
    sortRows(rows, {{"id", SortBy::Number}});
    std::unordered_set<int> known;
    const auto list = [&](const Value& row) {
        if (row["isBook"].isSet() && known.insert(row["id"].toInt()).second)
            listed.push_back(row);
    };
    for (const Value& row : rows) {
        if (known.contains(row["id"].toInt()))
            continue;
        list(row);
        for (const Value& form : row["evoCardskin"].items())
            list(DataModel::cardList[form]);
    }
    return listed;
}

void HeroHandBook::build()
{
    BasePanel::build();
    addHeader({.title = "title_book", .leadsTo = "addMainPanel"});
    _book = make<CustomizeChooser>(rowsOf<HeroBookView>(), CellWidth, CellHeight, HeroesInLine);
    _book->maxPageItem = HeroesOnPage;
    const auto window = put(make<ScrollTargetListContainer>(_book, BookWidth, BookHeight), 0, BookTop);
    window->lockY = true;
    addArrows(ArrowX, ArrowY);
    put(Ref<GamePageInfo>(&_book->setPageInfo()), 0, FooterY);
    _book->setData(heroes());
    _book->addbottomLayer();
}

#include "social/FamilyListPanel.h"

#include "core/DataModel.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "social/FamilyController.h"
#include "toolkit/GameButton.h"
#include "toolkit/RareHandler.h"

namespace {

constexpr int GuildIsFull = 19012; // text

constexpr Colour Green = 0x00ff00, Red = 0xff0000;
constexpr int Medals = 3; // for the best

// From the middle of a row, in design units. A text hangs from its place.
constexpr Point PlaceMark{-232, 0}, NamePlace{-178, -42}, LevelPlace{-178, 4}, CountPlace{-10, 4};
constexpr double LineHeight = 38, NameWidth = 300, LevelWidth = 160, CountWidth = 130, FontSize = 30;
constexpr Point ButtonPlace{210, 0};

// From the panel's origin.
constexpr double ListTop = 174, ListWidth = 800, ListHeight = 600, RowHeight = 120;
constexpr double FooterGap = 12; // clear of the news

}

void FamilyRankListView::build()
{
    BaseView::build();
    putImage("Achieve_bg");
    addPlace();
    const auto write = [this](Point place, double width, const std::string& text, Colour colour, const char* align) {
        addListText(width, LineHeight, place.x, place.y, text, FontSize, colour, "normal", align);
    };
    write(NamePlace, NameWidth, config["name"].text(), White, "left");
    write(LevelPlace, LevelWidth, "LV:" + std::to_string(FamilyObject::getFamilyLeve(config["exp"].toUnsigned())),
        White, "left");
    write(CountPlace, CountWidth, config["num"].text() + "/" + std::to_string(capacity()), isFull() ? Red : Green,
        "right");
}

void FamilyRankListView::addPlace()
{
    const int place = config["index"].toInt();
    if (place <= Medals)
        putImage("beastTopNo_" + std::to_string(place), PlaceMark.x, PlaceMark.y);
    else
        put(RareHandler::NumTextImg(place), PlaceMark.x, PlaceMark.y);
}

int FamilyRankListView::capacity() const
{
    return DataModel::familyList[FamilyObject::getFamilyLeve(config["exp"].toUnsigned())]["num"].toInt();
}

bool FamilyRankListView::isFull() const
{
    return config["num"].toInt() >= capacity();
}

void FamilyListView::build()
{
    FamilyRankListView::build();
    if (!isFull())
        PngBtn(ButtonPlace.x, ButtonPlace.y, "btn_replay", [this] { apply(); });
}

void FamilyListView::apply()
{
    if (isFull())
        stage().addNewMsgBoxPanel(getText(GuildIsFull), FamilyBox::Yes);
    else
        make<FamilyController>()->sendApply(config["id"]);
}

void FamilyListPanel::init()
{
    addTitle();
    showGuilds(rowsOf<FamilyListView>());
}

void FamilyListPanel::showGuilds(BaseChooser::Maker row)
{
    putPages(std::move(row),
        {.rowHeight = RowHeight, .top = ListTop, .width = ListWidth, .height = ListHeight, .footerGap = FooterGap});
    _list->setData(_guilds);
}

void FamilyRankListPanel::init()
{
    initTopButton(Tab::Ranking);
    showGuilds(rowsOf<FamilyRankListView>());
}

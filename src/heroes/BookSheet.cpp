#include "heroes/BookSheet.h"

#include "engine/display/Image.h"
#include "engine/display/Quad.h"
#include "engine/display/Screen.h"
#include "hub/GameMain.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

namespace {

constexpr Colour Cream = 0xfff3b0, Gold = 0xffd700;
constexpr double Darkness = 0.9, BondDarkness = 0.8;

// From the middle of the sheet, in design units.
constexpr double MiddleOfScreen = 430;
constexpr double TitleY = -385, TitleSize = 44;
constexpr Point CardPlace{-190, -222};
constexpr double CardScale = 0.9;
constexpr double FigureX = -55, FigureTop = -318, FigurePitch = 85, FigureWidth = 320, FigureSize = 28;
constexpr double TextX = -265, TextWidth = 530, TextSize = 23;
constexpr double PlateTops[] = {-66, 74, 202}, PlateHeight = 114;
constexpr double HeadingHeight = 34, HeadingPitch = 32; // the text below it has the rest of its plate
constexpr double FootY = 322, ButtonY = 385, ButtonX = 130;

// On the second page.
constexpr Point BondTitle{-180, -345};
constexpr double BondNameY = -290, LowerEdge = 320;

} // namespace

void BookSheet::build()
{
    BaseSprite::build();
    relocate(*this, 0, MiddleOfScreen, true);
    _ground = make<Quad>(0, 0, Black);
    _ground->setAlpha(Darkness);
    addChild(_ground);
    on(DisplayEvent::AddedToStage, [this] {
        _ground->setSize(screen()->width(), screen()->height());
        const Point corner = toLocal({0, 0});
        _ground->moveTo(corner.x, corner.y);
    });
    _art = assets().hold({"heroBook_BG"}, whileAlive(this, [this] { show(); }));
}

void BookSheet::show()
{
    _firstPage = put(make<BaseSprite>());
    _firstPage->putImage("herobook_BG");
    _bondPage = put(make<BaseSprite>());
    _bondPage->putImage("title_d", BondTitle.x, BondTitle.y);
    _bondPage->putImage("hero_cooperate_title", BondTitle.x, BondTitle.y);
    _bondPage->putImage("title_bottom_new", 0, LowerEdge + 20);
    fillBook();
    _firstPage->setPngBtn(-ButtonX, ButtonY, "btn_close_a", [] { GameMain::instance()->removeShowLayerPanel(); });
    _firstPage->setPngBtn(ButtonX, ButtonY, "btn_hero_cooperate_a", [this] { turnTo(*_bondPage, BondDarkness); });
    _bondPage->setPngBtn(0, ButtonY, "btn_close_a", [this] { turnTo(*_firstPage, 0); });
    turnTo(*_firstPage, Darkness);
}

void BookSheet::turnTo(BaseSprite& page, double darkness)
{
    _firstPage->setVisible(&page == _firstPage.get());
    _bondPage->setVisible(&page == _bondPage.get());
    _ground->setAlpha(darkness);
}

void BookSheet::showCard(const Ref<BaseSprite>& card, const std::string& name)
{
    _firstPage->put(make<QuadText>(name, TitleSize, Cream, 500, 56), -250, TitleY - 28);
    card->setScale(CardScale);
    _firstPage->put(card, CardPlace.x, CardPlace.y);
}

void BookSheet::writeFigure(int line, const std::string& label, const std::string& value)
{
    const auto write = [&](const std::string& text, Colour colour, const char* align) {
        _firstPage->put(
            make<QuadText>(text, FigureSize, colour, FigureWidth, 40, align), FigureX, FigureTop + line * FigurePitch);
    };
    // Some labels end in a blank, since figures follow them on other screens.
    write(label.substr(0, label.find_last_not_of(' ') + 1) + ":", Cream, "left");
    write(value, White, "right");
}

void BookSheet::writePlate(int plate, const std::string& heading, const std::string& text)
{
    const double top = PlateTops[plate], above = heading.empty() ? 0 : HeadingPitch;
    write(heading, top, HeadingHeight, Cream);
    write(text, top + above, PlateHeight - above, White);
}

void BookSheet::writeFoot(const std::string& text)
{
    write(text, FootY, HeadingHeight, Cream);
}

void BookSheet::write(const std::string& text, double y, double height, Colour colour)
{
    _firstPage->put(make<QuadText>(text, TextSize, colour, TextWidth, height, "left", "top"), TextX, y);
}

void BookSheet::nameBonds(const std::string& name)
{
    _bondPage->put(make<QuadText>(name, TitleSize, Gold, 500, 56), -250, BondNameY - 28);
}

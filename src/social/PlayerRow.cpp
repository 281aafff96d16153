#include "social/PlayerRow.h"

namespace {

constexpr double TextFromPortrait = 62; // from the middle of the portrait to the begin of the lines

}

const PlayerRow::Look PlayerRow::NationLook{.plate = "item_bg",
    .portrait = HeroFrame::Large,
    .portraitX = -250,
    .lineWidth = 370,
    .fontSize = 32,
    .isShadowed = false};

void PlayerRow::build()
{
    BaseView::build();
    putImage(_look.plate);
    _portrait = put(heroFrame(config["displayCard"], _look.portrait, OnTap::Nothing), _look.portraitX);
}

void PlayerRow::tell(const std::vector<std::string>& lines)
{
    const double x = _look.portraitX + TextFromPortrait;
    double y = -_look.lineHeight * static_cast<double>(lines.size()) / 2;
    for (const std::string& line : lines) {
        if (_look.isShadowed)
            addShadowedText(_look.lineWidth, _look.lineHeight, x, y, line, _look.fontSize);
        else
            addListText(_look.lineWidth, _look.lineHeight, x, y, line, _look.fontSize, White, "normal", "left");
        y += _look.lineHeight;
    }
}

std::string PlayerRow::nameWithServer() const
{
    return "[" + config["server"].text() + "]" + config["name"].text();
}

std::string PlayerRow::level() const
{
    return "LV:" + config["level"].text();
}

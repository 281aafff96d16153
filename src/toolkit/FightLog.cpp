#include "toolkit/FightLog.h"

#include "engine/display/Image.h"
#include "toolkit/GameText.h"

namespace {

constexpr double BoardStretch = 1.2;
constexpr double TextWidth = 390, TextHeight = 300, FontSize = 15; // design units

} // namespace

FightLog::FightLog(const Value& lines, std::string board) : _board(std::move(board))
{
    lines.each([this](std::string_view, const Value& line) { _text += line.text() + '\n'; });
}

void FightLog::open(BaseSprite& screen, const Value& lines, const std::string& board)
{
    for (int i = screen.childCount() - 1; i >= 0; --i)
        if (auto* before = dynamic_cast<FightLog*>(screen.childAt(i)))
            before->dispose();
    screen.put(make<FightLog>(lines, board));
}

void FightLog::build()
{
    BaseSprite::build();
    coverScreen();
    putImage(_board)->setScaleX(BoardStretch);
    const auto text = put(
        make<GameText>(TextWidth, TextHeight, _text, White, false, FontSize, "none"), -TextWidth / 2, -TextHeight / 2);
    text->setHAlign("left");
    text->setVAlign("top");
    onTouch([this](const Touch& touch) {
        if (touch.began())
            dispose();
    });
}

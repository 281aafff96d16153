#include "arena/BracketsExplainPanel.h"

#include "core/Hub.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

namespace {

enum Text { OfServer = 10188, YouAreIn = 19113, OneLeague, League };

// From the panel's origin, in design units.
constexpr Point BoardPlace{0, -32}, ExitPlace{255, -327}, TextPlace{-265, -304};
constexpr double TextWidth = 530, TextHeight = 600, TextSize = 30;

std::string leagueName(const std::string& number)
{
    return getText(League, Value::object({{"num", number}}));
}

}

void BracketsExplainPanel::build()
{
    BasePanel::build();
    showWith({"mine"}, [this] {
        putImage("notice_bg", BoardPlace.x, BoardPlace.y);
        put(make<QuadText>(text(_leagues), TextSize, White, TextWidth, TextHeight, "left", "top"), TextPlace.x,
            TextPlace.y);
        PngBtn(ExitPlace.x, ExitPlace.y, "com_exit", [] { hub().open("addAcrossMinePanel"); });
    });
}

std::string BracketsExplainPanel::text(const Value& leagues)
{
    std::string text = getText(OneLeague) + "\n";
    for (int number = 1;; ++number) {
        const Value servers = leagues["raresInfo"]["r" + std::to_string(number)];
        if (servers.isNull())
            break;
        text += leagueName(std::to_string(number)) + ":  ";
        for (const Value& server : servers.items()) {
            if (!server.isSet())
                break;
            text += server.text() + getText(OfServer) + "  ";
        }
        text += "\n";
    }
    if (const std::string own = leagues["rare"].text(); !own.empty())
        text += getText(YouAreIn) + leagueName(own.substr(1));
    return text;
}

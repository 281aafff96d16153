#include "hub/HelpPanel.h"

#include "core/DataModel.h"
#include "engine/display/Image.h"
#include "engine/display/Quad.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"
#include "toolkit/ScrollContainer.h"

#include <algorithm>

namespace {

constexpr const char* Art = "activeViewBG";

// Design units from the panel's origin.
constexpr double BoardRise = 20;
constexpr Colour BoardColour = 0x1d1d38;
constexpr double BoardAlpha = 0.85; // white texts stand on it
constexpr double TopEdge = -355, BottomEdge = 300;
constexpr Point TitlePlace{-200, -305}, ExitPlace{200, -300};
constexpr double ListTop = -230, ListHeight = 510, ParagraphHeight = 420;
constexpr double HeadingHeight = -255;
constexpr Colour Gold = 0xffcc00;

class HelpView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override
    {
        BaseView::build();
        putImage("vip_frame_new");
        put(make<QuadText>(config.text(), 28, White, 476, 374, "left", "top"), -238, -182);
    }
};

// The paragraphs of a page in the order of their fields' names.
std::vector<Value> paragraphsOf(const Value& page)
{
    std::vector<std::pair<std::string, Value>> fields;
    page.each([&](std::string_view name, const Value& text) {
        if (name != "id" && name != "position" && name != "title" && text.truthy())
            fields.emplace_back(name, text);
    });
    std::ranges::sort(fields, {}, &std::pair<std::string, Value>::first);
    std::vector<Value> paragraphs;
    for (const auto& [name, text] : fields)
        paragraphs.push_back(text);
    return paragraphs;
}

} // namespace

void HelpBoard::build()
{
    BasePanel::build();
    if (!assets().hasSet(Art))
        assets().enqueuePng(Art); // stays for all later pages
    showWith({Art}, [this] { showBoard(); });
}

void HelpBoard::showBoard()
{
    auto board = make<Quad>(BoardWidth * design().scale, BoardHeight * design().scale, BoardColour);
    board->setAlpha(BoardAlpha);
    ::rePivot(*board);
    put(board, 0, -BoardRise);
    putImage("info_top", 0, TopEdge);
    putImage("info_bottom", 0, BottomEdge);
    putImage(_heading, TitlePlace.x, TitlePlace.y);
    setBtn(ExitPlace.x, ExitPlace.y, "com_exit", [this] { leave(); });
    showContent();
}

void HelpPanel::showContent()
{
    Value page;
    DataModel::helpList.each([&](std::string_view, const Value& row) {
        if (page.isNull() && row["position"].same(_helpKey))
            page = row;
    });
    auto list = make<BaseChooser>(rowsOf<HelpView>(), 0, ParagraphHeight);
    list->setData(paragraphsOf(page));
    auto window = make<ScrollContainer>(list, BoardWidth, ListHeight);
    put(window, 0, ListTop);
    if (const std::string title = page["title"].text(); !title.empty()) {
        putImage("msgbox_warn", 0, HeadingHeight);
        put(make<QuadText>(title, 32, Gold, 400, 40), -200, HeadingHeight - 20);
    }
}

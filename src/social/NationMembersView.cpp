#include "social/NationMembersView.h"

#include "engine/display/Image.h"
#include "hub/InputDialog.h"
#include "social/NationalWarController.h"
#include "toolkit/GameButton.h"
#include "toolkit/ScrollContainer.h"

namespace {

// From the middle of the screen's upper edge, in design units.
constexpr double GroundY = 487, SearchY = 153, ListTop = 224, ListWidth = 640, ListHeight = 630, RowHeight = 127;
constexpr Point FieldGround{-58, SearchY}, SearchButton{235, SearchY}, Heading{-240, 196};

}

void NationMembersView::build()
{
    NationPage::build();
    putImage("memberView_bg", 0, GroundY);
    putImage("search_bg", FieldGround.x, FieldGround.y);
    putImage("tf_top50", Heading.x, Heading.y);
    _name = put(make<InputDialog>())
                ->addField({.x = 50, .y = 133, .width = 0.65, .maxChars = 10, .fontSize = 30, .colour = White});
    setBtn(SearchButton.x, SearchButton.y, "btn_search", [this] { search(_name->text()); });
    _members = make<BaseChooser>(rowsOf<MemberView>(), 0, RowHeight);
    put(make<ScrollContainer>(_members, ListWidth, ListHeight), 0, ListTop)->path = ScrollContainer::SCROLL_Y;
    search("");
}

// Without a name it brings everybody.
void NationMembersView::search(const std::string& name)
{
    const auto request = make<NationalWarController>();
    request->callback = whileAlive(this, [this](const Value& reply) {
        if (reply["members"].isNull())
            return;
        _members->setData(reply["members"]);
        _name->setText("");
    });
    request->getMembers(countryId, name);
}

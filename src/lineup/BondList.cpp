#include "lineup/BondList.h"

#include "core/Bonds.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "lineup/TeamOverlay.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/ScrollContainer.h"
#include "toolkit/TouchArea.h"

namespace {

constexpr double RowHeight = 40;
constexpr Rectangle TouchArea{-70, -17.5, 100, 35}, NameBox{-70, -17.5, 140, 35};
constexpr double NameSize = 26, NoneSize = 30;
constexpr int None = 10127; // text

}

void BondList::build()
{
    BaseSprite::build();
    const std::vector<Value> bonds = completeBonds(_team);
    if (bonds.empty()) {
        put(make<QuadText>(getText(None), NoneSize, White, NameBox.width, NameBox.height, "left"), NameBox.x, 0);
        return;
    }
    const auto list = make<BaseChooser>(rowsOf<TeamCoopView>(), 0, RowHeight);
    if (_height > 0)
        put(make<ScrollContainer>(list, NameBox.width, _height));
    else
        put(list);
    list->setData(bonds);
}

void TeamCoopView::build()
{
    BaseView::build();
    const auto area = put(touchArea(TouchArea.width, TouchArea.height), TouchArea.x, TouchArea.y);
    addShadowedText(NameBox, config["name"].text(), NameSize);
    onTap(*area, [this] {
        if (auto* overlay = enclosing<TeamOverlay>(*this))
            overlay->isCheckCooping = true;
        stage().addMsgBoxWarnPanel(config["info"].text(), Toast::Fading);
    });
}

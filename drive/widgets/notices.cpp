#include "drive/Widgets.h"
#include "social/NoticeEditor.h"
#include "toolkit/GameAssetManager.h"

namespace {

class Notice : public BaseSprite {
protected:
    void build() override
    {
        BaseSprite::build();
        _art = assets().hold({"nationalwar"}, whileAlive(this, [this] { show(); }));
    }

private:
    void show()
    {
        const auto notice = put(make<NoticeEditor>(NoticeEditor::Look{.edit = "btn_award",
                                    .save = "btn_national_sure",
                                    .ground = "nationalwar_notice_input",
                                    .button = {200, -40},
                                    .record = "country",
                                    .border = 0x00cc00}),
            140, 318);
        notice->submit = [](const std::string&) { return make<BaseController>(); };
        notice->show("To the fortress!");
        notice->allowEditing();
    }

    AssetHold _art;
};

// A notice that the player may edit, as the leader of a country does.
const WidgetScene notices("notices", [](GameLayer& layer) { layer.addChild(make<Notice>()); });

} // namespace

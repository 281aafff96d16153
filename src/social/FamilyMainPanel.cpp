#include "social/FamilyMainPanel.h"

#include "core/DataModel.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "hub/InputDialog.h"
#include "social/FamilyController.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

namespace {

enum Text { LevelTooLow = 19000, Cost = 19001, Prompt = 19002 };

constexpr int FounderLevel = 20;
constexpr const char* NameOfEmptyField = "11";

// From the panel's origin, in design units.
constexpr Point BoardPlace{0, 400};
constexpr double BoardScale = 1.15;
constexpr Rectangle InfoBox{-265, 235, 530, 600};
constexpr Point CreatePlace{-135, 690}, JoinPlace{135, 690};
constexpr Point DialogPlace{0, 365};

// From the dialog's middle; the field counts from the corner of the design area.
constexpr double DialogDarkness = 0.5;
constexpr Rectangle PromptBox{-220, -110, 440, 50};
constexpr Point FieldGround{8, -12}, YesPlace{-100, 90}, NoPlace{100, 90};
const InputDialog::Field NameField{.x = 200, .y = 335, .width = 0.4, .maxChars = 12, .fontSize = 26, .colour = White};

// Asks for the name of the new guild.
class FamilyNameDialog : public InputDialog {
protected:
    void build() override
    {
        InputDialog::build();
        coverScreen(DialogDarkness);
        putImage("family_notice");
        putImage("family_input", FieldGround.x, FieldGround.y);
        put(make<QuadText>(getText(Prompt), 30, White, PromptBox.width, PromptBox.height), PromptBox.x, PromptBox.y);
        _name = addField(NameField);
        PngBtn(YesPlace.x, YesPlace.y, "n_btn_yes", [this] { found(); });
        PngBtn(NoPlace.x, NoPlace.y, "n_btn_no", [this] { dispose(); });
    }

private:
    void found()
    {
        submitText(*_name, NameOfEmptyField, [this](const std::string& name) {
            const auto family = make<FamilyController>();
            const Action putBack = whileAlive(this, [this, name] { _name->setText(name); });
            family->failed = putBack;
            family->callback = [putBack](const Value& reply) {
                if (!reply["family"].isSet())
                    putBack();
            };
            family->createFamily(name);
        });
    }

    Ref<NativeText> _name;
};

}

void FamilyMainPanel::init()
{
    addTitle();
    putImage("family_notice", BoardPlace.x, BoardPlace.y)->setScale(BoardScale);
    put(make<QuadText>(
            DataModel::setting("family_info").text(), 30, White, InfoBox.width, InfoBox.height, "left", "top"),
        InfoBox.x, InfoBox.y);
    PngBtn(CreatePlace.x, CreatePlace.y, "btn_create_family", [this] { create(); });
    PngBtn(JoinPlace.x, JoinPlace.y, "btn_join_family", [] { make<FamilyController>()->getFamilyList(); });
}

void FamilyMainPanel::create()
{
    if (DataModel::userObject->level < FounderLevel) {
        stage().addNewMsgBoxPanel(getText(LevelTooLow), FamilyBox::Yes);
        return;
    }
    const Value cost = Value::object({{"cost", DataModel::setting("creat_family_cost").toInt()}});
    stage().addNewMsgBoxPanel(getText(Cost, cost), FamilyBox::Yes,
        whileAlive(this, [this] { put(make<FamilyNameDialog>(), DialogPlace.x, DialogPlace.y); }));
}

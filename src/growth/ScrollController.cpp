#include "growth/ScrollController.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/GameEvent.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/ScrollObject.h"
#include "growth/ScrollOppPanel.h"

namespace {

enum Text { Victory = 10029, Defeat = 10030, NoFragment = 15051 };
enum Outcome { Won = 1, Lost = 2 };

std::string messageAbout(const Value& fight)
{
    const int outcome = fight["fight_res"].toInt();
    if (outcome != Won)
        return outcome == Lost ? getText(Defeat) : "";
    const Value won = fight["scroll"];
    return getText(Victory) + "\n"
        + (won.isSet() ? DataModel::scrollPathList[won["id"]]["name"].text() + " x" + won["count"].text()
                       : getText(NoFragment));
}

}

void ScrollController::initScrollOpp(const Value& fragment)
{
    call(
        "skill/getSkillOpp",
        [fragment](const Value& reply) {
            if (const Value opponents = reply["opp"]; !opponents.isList() && !opponents.isObject())
                return; // an empty list is one
            ScrollOppPanel::take(reply);
            hub().open("addScrollOppPanel", fragment);
        },
        Value::object({{"scroll_id", fragment}}));
}

// The player hears the outcome at the end of the battle, and again when he has watched it once more. The
// fragment is his only once.
void ScrollController::fight(const Value& opponent, const Value& fragment)
{
    on(GameEvent::ConnectionError, [fragment] { make<ScrollController>()->initScrollOpp(fragment); }); // it may count
    call(
        "skill/atk",
        [](const Value& reply) {
            if (reply["init"].empty())
                return endAsRefused();
            const auto isTaken = std::make_shared<bool>(false);
            stage().addPlayer(reply, [reply, isTaken] {
                const Value won = reply["scroll"];
                if (reply["fight_res"].toInt() == Won && won.isSet() && !std::exchange(*isTaken, true))
                    BagUtil::addScrollPieces(Value::list({Value::list({won["id"], won["count"]})}));
                stage().addMsgboxPanel(messageAbout(reply), Box::Ok);
            });
            ScrollOppPanel::take(reply);
        },
        Value::object({{"id", opponent}}));
}

void ScrollController::composeScroll(const Value& scroll, int universal)
{
    call(
        "skill/combineScroll",
        [scroll](const Value& reply) {
            if (reply["scroll_ret"].empty())
                return;
            ScrollObject::deductScrollPathById(scroll);
            BagUtil::putScrollRecord(reply["scroll_ret"]);
        },
        Value::object({{"scroll_id", scroll}, {"god_count", universal}}));
}

void ScrollController::eatSkillBook(const Value& scroll)
{
    const Value book = DataModel::scrollList[scroll]["itemId"];
    call(
        "skill/eatSkillBook",
        [book](const Value& reply) {
            if (reply["scroll_ret"].empty())
                return;
            BagUtil::consumeItems(Value::object({{book.text(), 1}}));
            BagUtil::putScrollRecord(reply["scroll_ret"]);
        },
        Value::object({{"scroll_id", scroll}, {"skillbook_id", book}}));
}

#include "arena/AcrossController.h"

#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"

namespace {

enum Text { SignedUp = 19124, GuessTaken = 19125, GuessedBefore = 19126 };
enum Phase { SignUp = 1, Finals };

void tell(int text, const Value& values = {})
{
    stage().addMsgboxPanel(getText(text, values), Box::Ok);
}

void tellFormerGuess(const Value& reply)
{
    tell(GuessedBefore, Value::object({{"server", reply["role_server"]}, {"name", reply["role_name"]}}));
}

// Players of different servers may have the same id.
Value identityOf(const Value& finalist)
{
    return Value::object({{"role_id", finalist["role_id"]}, {"role_server", finalist["role_server"]}});
}

}

void AcrossController::clear()
{
    champions = players = Value::object();
    registered = false;
}

void AcrossController::enterAcross()
{
    call("across/enterAcross", [](const Value& reply) {
        if (!reply["champions"].isNull())
            champions = reply["champions"];
        if (reply["phase"].toInt() == SignUp) {
            registered = reply["registeredInfo"].isSet();
            hub().open("addAcrossRegistratePanel", reply["remainingTime"]);
        } else if (reply["phase"].toInt() == Finals) {
            if (!reply["eightPlayers"].isNull())
                players = reply["eightPlayers"];
            hub().open("addAcrossFinalsPanel", reply["remainingTime"]);
        }
    });
}

void AcrossController::registrate()
{
    call("across/registration", [](const Value& reply) {
        if (reply["registeredInfo"].isSet())
            tell(SignedUp);
    });
}

void AcrossController::acrossGuess(const Value& finalist)
{
    call(
        "across/getGuessData",
        [](const Value& reply) {
            if (reply["canGuess"].isSet())
                hub().open("addGuessChampionPanel", reply);
            else
                tellFormerGuess(reply);
        },
        identityOf(finalist));
}

void AcrossController::guess(const Value& finalist, const Value& option)
{
    Value fields = identityOf(finalist);
    fields.set("guess_id", option);
    call(
        "across/guess",
        [](const Value& reply) {
            if (!reply["guessed"].isSet())
                return;
            if (reply["guessed"].same("success"))
                tell(GuessTaken);
            else if (reply["guessed"].same("fail"))
                tellFormerGuess(reply);
            hub().open("addAcrossFinalsPanel", reply["remaining_time"]);
        },
        fields);
}

void AcrossController::getReport()
{
    call("across/getReport", [](const Value& reply) {
        if (reply["report"].truthy())
            hub().open("addAcrossReportPanel", reply);
    });
}

#include "heroes/CardBookController.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/records/CardBookObject.h"

namespace {

void putSet(const Value& record)
{
    if (record.isSet())
        DataModel::roleCardBook.set(record["id"].text(), make<CardBookObject>(record));
}

} // namespace

void CardBookController::cardbookInit()
{
    call("cardbook/init", [](const Value& reply) {
        const Value sets = reply["cardbook"];
        if (sets.isNull())
            return;
        sets.each([](std::string_view, const Value& record) { putSet(record); });
        hub().open("addCardBookMainPanel");
    });
}

void CardBookController::cardBookGroupAction(const Value& data)
{
    call(
        "cardbook/action", [](const Value& reply) { putSet(reply["cardbook"]); }, data);
}

#include "social/AutoMailPlugin.h"

#include "core/DataModel.h"
#include "engine/Scheduler.h"
#include "social/MailController.h"

#include <algorithm>

namespace {

double pauseBeforeClaim()
{
    constexpr int usualPause = 500; // milliseconds
    const Value pause = DataModel::setting("autoMail");
    return pause.isNull() ? usualPause : pause.toInt();
}

}

AutoMailPlugin& AutoMailPlugin::getInstance()
{
    static Ref<AutoMailPlugin> instance;
    if (!instance || instance->disposed())
        instance = make<AutoMailPlugin>();
    return *instance;
}

// Who stops and starts again may find the old claim still out: it goes on from there.
void AutoMailPlugin::startAutoOpenMail()
{
    _shield.lay(*this, [this] { cancelAutoMail(); });
    if (!_isClaiming)
        read();
}

void AutoMailPlugin::read()
{
    const std::vector<Value> mails = DataModel::mails.items();
    const auto mail = std::ranges::find_if(mails, MailController::hasAwards);
    if (mail == mails.end()) {
        cancelAutoMail();
        return;
    }
    _isClaiming = true;
    runLater(this, pauseBeforeClaim(), [this, key = (*mail)["key"]] { claim(key); });
}

// Without a box of awards nothing follows, and the shield waits for a tap: the player shall read what went wrong.
void AutoMailPlugin::claim(const Value& key)
{
    const auto request = make<MailController>();
    const auto ended = whileAlive(this, [this] { _isClaiming = false; });
    request->callback = [ended](const Value&) { ended(); };
    request->failed = ended;
    request->getAutoMail(key, whileAlive(this, [this] {
        if (_shield.isLaid())
            read();
    }));
}

// The mail box: letters with awards and letters of other players, in `mails` of the player's state.

#include "Mail.h"

#include "Game.h"
#include "Rivals.h"

#include <algorithm>

namespace {

void tellBox(Call& call)
{
    call.player.state.set("isMail", false);
    call.reply.set("mails", call.player.state["mails"].isNull() ? Value::list() : call.player.state["mails"].copy());
    call.reply.set("isMail", false);
}

void takeOut(Call& call)
{
    Value left = Value::list();
    for (const Value& mail : call.player.state["mails"].items())
        if (!mail["key"].same(call.sent["key"]))
            left.push(mail);
    call.player.state.set("mails", left);
    tellBox(call);
}

// --- Awards. Each kind has a key of its own, and jewels come in a list of lists.

void deliver(Call& call, const Value& award, const Value& thing, const Value& count)
{
    const Kind kind = kindOf(thing);
    const int number = count.isObject() ? std::max(1, count["num"].toInt()) : count.toInt();
    const auto add = [&award](const char* key, const Value& record) { award[key].push(record); };
    if (kind == Kind::Jewel) {
        Value group = Value::list();
        for (int i = 0; i < number; ++i)
            group.push(call.player.addJewel(call.world, thing));
        add("jewel_change", group);
    } else if (kind == Kind::Hero) {
        for (int i = 0; i < number; ++i)
            add("card_change",
                call.player.heroUpdate(call.player.addHero(
                    call.world, Value::object({{"card_id", thing}, {"evo_level", count["evo"].toInt()}}))));
    } else {
        for (const Value& record : call.player.deliver(call.world, thing, number).items())
            add(kind == Kind::Equipment ? "equip_change" : "bag_change", record);
    }
}

void claim(Call& call)
{
    Value mail;
    for (const Value& other : call.player.state["mails"].items())
        if (other["key"].same(call.sent["key"]))
            mail = other;
    if (mail["award"].empty())
        throw Refusal{"There is nothing in this mail."};
    Value award = Value::object();
    for (const char* kind : {"bag_change", "jewel_change", "equip_change", "card_change"})
        award.set(kind, Value::list());
    for (const auto& [thing, count] : mail["award"].entries())
        deliver(call, award, thing, count);
    call.reply.set("award", award);
    call.reply.set("award_detail", mail["award"]);
    takeOut(call);
}

// --- Letters of players. Who gets one answers with one.

void write(Call& call)
{
    const Value friendly = rival(call.world, call.sent["uid"]);
    if (friendly.isNull())
        throw Refusal{"Nobody here has this number."};
    if (call.sent["info"].text().empty())
        throw Refusal{"An empty letter tells nothing."};
    post(call,
        Value::object({{"name", friendly["name"]}, {"title", "An answer to your letter"},
            {"info", "Thank you! You wrote: " + call.sent["info"].text()}, {"form", friendly["name"]},
            {"id", "friend_mail"}, {"uid", friendly["role_id"]}}));
}

const Commands commands{
    {"init/initMail", tellBox},
    {"init/getMail", claim},
    {"init/delMail", takeOut},
    {"friend/sendMail", write},
};

}

void post(Call& call, Value mail)
{
    int last = 0;
    for (const Value& other : call.player.state["mails"].items())
        last = std::max(last, other["key"].toInt());
    mail.set("key", last + 1);
    if (!mail.has("award"))
        mail.set("award", Value::list());
    Value box = Value::list({mail}); // the newest one comes first
    for (const Value& other : call.player.state["mails"].items())
        box.push(other);
    call.player.state.set("mails", box);
    call.player.state.set("isMail", true);
}

#pragma once

#include "engine/data/Value.h"
#include "hub/TouchShield.h"

// Takes the awards of all mails, one after the other. Nothing else can be touched meanwhile; a tap ends it,
// and then only the mail that is being claimed still brings its awards.
class AutoMailPlugin : public Object {
public:
    static AutoMailPlugin& getInstance(); // a new one after each sign-out, which disposes the old one

    void startAutoOpenMail();
    void cancelAutoMail() { _shield.lift(); }

private:
    void read();
    void claim(const Value& key);

    TouchShield _shield; // lies as long as there is to be another claim
    bool _isClaiming = false; // soon, or already on its way
};

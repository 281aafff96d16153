#pragma once

#include "social/FamilyController.h"
#include "social/FamilyScreen.h"

// A shrine where members give gems or ore to their guild: tablets and baskets, three of each, for small and
// great gifts.
class familyDonationPanel : public FamilyScreen {
protected:
    void init() override;

private:
    void addCords();
    void addGifts();
    void sendDevote(FamilyController::Gift gift, int tier);
};

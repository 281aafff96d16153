#pragma once

#include "social/FamilyScreen.h"

class NoticeEditor;

// The home of the player's guild: its name, level and notice, what has happened in it, and the ways to
// donate, to talk, and to the requests of those who want to join. Managers write the notice.
class FamilyPanel : public FamilyScreen {
protected:
    void init() override;

private:
    void addMark();
    void initInfoPanel();
    void addNotice(bool isManager);
    void addNews();
    void addButtons(bool isManager);
    void addRequests(double x);
    void showSkills();

    Ref<NoticeEditor> _notice;
};

#include "heroes/TimerNinjaPanel.h"

#include "hub/GameMain.h"

void TimerNinjaPanel::showContent()
{
    putImage("timeNinja");
}

void TimerNinjaPanel::showOverCurrentPanel()
{
    static Weak<TimerNinjaPanel> shown;
    BasePanel* panel = GameMain::instance()->curPanel();
    if (shown || !panel)
        return;
    shown = panel->put(make<TimerNinjaPanel>());
}

#pragma once

#include "activities/MarkedTabs.h"
#include "core/BaseController.h"
#include "toolkit/ListPanel.h"

// What the player has reached and is on the way to, on three tabs. A tap on a reached goal fetches its award.
class AchievementPanel : public ListPanel {
public:
    AchievementPanel() : ListPanel(0, 425) { }

    void dataChanged(std::string_view what) override;
    bool staysOpen() const override { return true; }
    void showNotify() override;

protected:
    void build() override;

private:
    void refreshList();
    void finishTask(const Value& record);

    Ref<MarkedTabs> _tabs;
};

class AchievementView : public BaseView {
public:
    AchievementView(int dataIndex, Value record, Action claimed)
        : BaseView(dataIndex, std::move(record)), _claimed(std::move(claimed))
    {
    }

protected:
    void build() override;

private:
    Action _claimed;
};

class AchievementController : public BaseController {
public:
    void updateRecordList(); // and opens the screen
    void finishTask(const Value& record);
};

#pragma once

#include "hub/Backdrop.h"
#include "toolkit/BasePanel.h"
#include "toolkit/BaseView.h"

class BaseChooser;

// Events of four kinds, one kind at a time: how far the player has come, what he gets, and how long it lasts.
class ExpenseActivePanel : public BasePanel {
public:
    ExpenseActivePanel() : BasePanel(0, 488) { }

    void dataChanged(std::string_view what) override;

    // --- What the server has told last.
    static inline Value config = Value::object(); // the events by their ids
    static inline Value btnList = Value::list(); // the kinds: `type`, and the pictures `icon` and `title`
    static inline std::string curType = "recharge"; // the kind on show, also when the player comes back

    static bool hasReward(); // that waits to be fetched
    static void forget();

protected:
    void build() override;

private:
    void show();
    void refreshBtnList();
    void refreshListData();
    void choose(const Value& type);
    void claim(const Value& event);

    Ref<Backdrop> _ground;
    Ref<BaseSprite> _head; // gems and adverts of the kind
    Ref<BaseChooser> _tabs, _events;
    double _lastScrollY = 0; // where the player claimed something last, in pixels
};

class BtnView : public BaseView {
public:
    BtnView(int dataIndex, Value kind, Action chosen) : BaseView(dataIndex, std::move(kind)), _chosen(std::move(chosen))
    {
    }

protected:
    void build() override;

private:
    Action _chosen;
};

class DogActiveView : public BaseView {
public:
    DogActiveView(int dataIndex, Value event, Action claimed)
        : BaseView(dataIndex, std::move(event)), _claimed(std::move(claimed))
    {
    }

    // "2     5": whole days and hours until the event ends.
    static std::string timeLeft(double end, double now);

protected:
    void build() override;

private:
    void showProgress();
    void showAwards();
    void showExchange();
    QuadBatch& showCell(const Value& thing, double x, const std::string& caption, Colour colour = White);
    QuadBatch& writeAt(const Rectangle& box, double x, const std::string& text, Colour colour = White);
    void addButton();

    Action _claimed; // its button, which also exchanges
};

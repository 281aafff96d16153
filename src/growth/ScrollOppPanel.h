#pragma once

#include "toolkit/BaseView.h"
#include "toolkit/ListPanel.h"

// Other players whom the player can fight for a fragment of a scroll, and how often he still can today.
class ScrollOppPanel : public ListPanel {
public:
    explicit ScrollOppPanel(Value fragment) : ListPanel(0, 410), _fragment(std::move(fragment)) { }

    static inline Value curScroll; // id of the scroll whose fragment it is; the way back leads to it

    // Opponents and fights of a reply.
    static void take(const Value& reply);
    static void forget();

    void dataChanged(std::string_view what) override;

protected:
    void build() override;

private:
    void refreshOpps();

    static inline Value _opponents;
    static inline int _atkCount = 0; // fights today

    const Value _fragment;
    Ref<QuadText> _fightsLeft;
};

// An opponent, with the button that attacks him.
class ScrollOppView : public BaseView {
public:
    ScrollOppView(int dataIndex, Value opponent, Value fragment)
        : BaseView(dataIndex, std::move(opponent)), _fragment(std::move(fragment))
    {
    }

protected:
    void build() override;

private:
    const Value _fragment; // for which they fight
};

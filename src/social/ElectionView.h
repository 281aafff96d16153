#pragma once

#include "items/ItemInputPanel.h"
#include "social/NationPage.h"
#include "social/PlayerRow.h"

class BaseChooser;

// The election of the country's leader. It asks for the candidates each time it is turned to.
class ElectionView : public NationPage {
public:
    using NationPage::NationPage;

protected:
    void build() override;
};

// Who wants to lead the country, and how many votes he has. A vote takes a ballot slip.
class VoteView : public BaseSprite {
public:
    explicit VoteView(Value candidates) : _candidates(std::move(candidates)) { }

    void refreshData(const Value& candidates); // after a vote, for which it thanks

protected:
    void build() override;

private:
    void ask(const Value& candidate);
    void vote(const Value& candidate, int slips);

    const Value _candidates; // at first
    Ref<BaseChooser> _list;
};

class CandidateView : public PlayerRow {
public:
    CandidateView(int dataIndex, Value config, Action chosen)
        : PlayerRow(dataIndex, std::move(config), NationLook), _chosen(std::move(chosen))
    {
    }

protected:
    void build() override;

private:
    Action _chosen;
};

// Asks how many slips the player gives to a candidate.
class VoteInputPanel : public ItemInputPanel {
public:
    VoteInputPanel(const Value& slips, std::function<void(int count)> given)
        : ItemInputPanel(slips), _given(std::move(given))
    {
    }

protected:
    void order(int count) override;

private:
    std::function<void(int)> _given;
};

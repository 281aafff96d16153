#pragma once

#include "toolkit/BaseView.h"

// A beast in a list: its banner, with room for buttons on the right.
class BeastRow : public BaseView {
public:
    static constexpr double Height = 138; // the pitch of such rows

    BeastRow(int dataIndex, Value config, std::string beast)
        : BaseView(dataIndex, std::move(config)), _beast(std::move(beast))
    {
    }

protected:
    void build() override;

    // The player's level lets him near it.
    bool isWithinReach() const;
    void fade();
    void addButton(const std::string& picture, double x, Action action);

    const std::string _beast; // its id
    Ref<Image> _plate;
};

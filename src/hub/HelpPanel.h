#pragma once

#include "toolkit/BasePanel.h"

// What the help icon of a screen opens: a board with the paragraphs of the screen's help page.
class HelpPanel : public BasePanel {
public:
    explicit HelpPanel(std::string helpKey) : _helpKey(std::move(helpKey)) {}

protected:
    void build() override;

private:
    void showPage();

    std::string _helpKey;
};

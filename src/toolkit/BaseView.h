#pragma once

#include "toolkit/BaseSprite.h"
#include "toolkit/QuadText.h"

#include <string>
#include <vector>

class BaseChooser;

// A row of a list. It shows one record, which is the very one that the data model holds, and lives
// as long as its page. Its texts are drawn by the list, above all rows.
class BaseView : public BaseSprite {
public:
    BaseView(int dataIndex, Value config) : config(std::move(config)), dataIndex(dataIndex) {}

    Value config;
    int dataIndex;              // the row's place on its page

    // Adds a text at an offset from the row, in design units. The list shows the texts of the styles
    // that it knows, one style after the other.
    void addListText(double width, double height, double x, double y, const std::string& text, double fontSize = -1,
                     Colour color = White, const std::string& style = "normal", const std::string& hAlign = "center");

    struct PoolText {
        GameTextNew text;
        std::string style;
    };
    std::vector<PoolText> textPool;

protected:
    // The row acts when a touch that began on this part of it ends, unless the touch was a drag.
    void onTap(DisplayObject& part, Action action);
    BaseChooser* chooser() const;       // the list that shows the row
};

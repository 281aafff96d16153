#pragma once

#include "toolkit/BaseSprite.h"
#include "toolkit/QuadText.h"
#include "toolkit/TouchArea.h"

#include <string>
#include <vector>

class BaseChooser;

// A row of a list, or a cell of a grid. It shows one record, which is the very one that the data model
// holds, and lives as long as its page.
//
// A row places everything from its own middle, in design units; the list puts that middle where the row
// belongs. Its texts are drawn by the list, above the pictures of all rows:
//
//     void MailView::build()
//     {
//         BaseView::build();
//         const auto plate = putImage("point_bg");
//         addShadowedText(300, 34, -160, -17, config["title"].text(), 26);
//         onTap(*plate, [this] { ... });
//     }
class BaseView : public BaseSprite {
public:
    BaseView(int dataIndex, Value config) : config(std::move(config)), dataIndex(dataIndex) { }

    Value config;
    int dataIndex; // the row's place on its page

    // Adds a text with a black shadow. Its box has this size, and its upper left corner lies at (x, y);
    // the text stands half way between the top and the bottom of it. Returns the text, to give some of its
    // characters another colour.
    QuadBatch& addShadowedText(double width, double height, double x, double y, const std::string& text,
        double fontSize = 26, Colour color = White, const std::string& hAlign = "left");
    // The same without a shadow. The list shows the texts of the styles that it knows, one style after
    // the other.
    QuadBatch& addListText(double width, double height, double x, double y, const std::string& text,
        double fontSize = -1, Colour color = White, const std::string& style = "normal",
        const std::string& hAlign = "center");
    // Both also take the box as a whole.
    QuadBatch& addShadowedText(const Rectangle& box, const std::string& text, double fontSize = 26,
        Colour color = White, const std::string& hAlign = "left");
    QuadBatch& addListText(const Rectangle& box, const std::string& text, double fontSize = -1, Colour color = White,
        const std::string& style = "normal", const std::string& hAlign = "center");

    struct PoolText {
        GameTextNew text;
        std::string style;
    };
    std::vector<PoolText> textPool;

protected:
    // Stops the list while the row is being pulled out of it. A drag of the list ends there.
    void letListMove(bool isAllowed);
    BaseChooser* chooser() const; // the list that shows the row
};

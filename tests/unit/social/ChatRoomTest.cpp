#include "social/ChatRoom.h"

#include <gtest/gtest.h>

namespace {

// A row whose text is as high as its record says.
class Line : public ChatView {
public:
    using ChatView::ChatView;

protected:
    void build() override
    {
        ChatView::build();
        offsetY = config.toNumber();
    }
};

TEST(ChatRoom, LongLinesPushThoseBelowThemDown)
{
    const auto lines = make<ChatChooser>(rowsOf<Line>());
    const double first = 20, pitch = 40;
    // The second filling starts from the rows' own places again.
    for (int time = 0; time < 2; ++time) {
        lines->setData({Value(25), Value(0.1), Value(50), Value(1)});
        lines->resetAllTarget();
        const double expected[] = {first, first + pitch + 25, first + 2 * pitch + 25.1, first + 3 * pitch + 75.1};
        for (int i = 0; i < 4; ++i)
            EXPECT_DOUBLE_EQ(lines->viewList[i]->y(), expected[i] * design().scale) << i;
    }
}

}

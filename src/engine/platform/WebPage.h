#pragma once

#include "engine/display/DisplayObject.h"
#include "engine/display/Texture.h"

#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

// A page of the web, laid over everything that the game draws, in screen pixels. It shows texts,
// colours, borders, lists and links, and scrolls under the finger; it runs no scripts and loads no
// pictures. Its owner adds it to `NativeText::layer()` and takes it away.
class WebPage : public DisplayObject {
public:
    // `scale`: screen pixels for each pixel of the page's style.
    WebPage(double width, double height, double scale);
    ~WebPage() override;

    void load(const std::string& url); // http and https only; another page shows why not
    // Whether the layout can cope with a page in good time; some would take minutes, or all memory.
    static bool canLayOut(std::string_view page);

    Rectangle bounds() const override { return {0, 0, _width, _height}; }
    bool hearsTouches() const override { return true; }
    void draw(Painter& painter, const Matrix& matrix, double alpha) override;
    std::vector<Shown> shown() const override;

protected:
    void touched(const Touch& touch) override;
    void disposing() override;

private:
    class Layout;

    void show(std::string html);
    void layOut(); // again with each style sheet that comes
    void fetchStyles();
    void follow(double x, double y); // the link there, if there is one
    Texture* strip(int index); // painted when it is first seen

    double _width, _height, _scale;
    std::string _url, _html;
    std::map<std::string, std::string> _styles; // what they hold, by address
    std::set<std::string> _asked;
    std::vector<unsigned> _requests;
    std::unique_ptr<Layout> _layout;
    std::vector<Ref<Texture>> _strips; // from top to bottom
    double _scrolled = 0; // screen pixels
};

#pragma once

#include <litehtml/litehtml.h>
#include <vector>

// litehtml lays web pages out. Debian 12 and 13 bring its version 0.6, later systems 0.9: here is what differs, so
// that nobody else has to know.
#if __has_include(<litehtml/css_properties.h>)

inline const litehtml::css_properties& lookOf(const litehtml::element& element)
{
    return element.css();
}

inline const auto& childrenOf(const litehtml::element& element)
{
    return element.children();
}

class LayoutClient : public litehtml::document_container {
public:
    // Paints the colour behind an element; pictures there are left out.
    virtual void fillGround(const litehtml::background_paint& ground) = 0;

    void draw_background(litehtml::uint_ptr, const std::vector<litehtml::background_paint>& grounds) final
    {
        fillGround(grounds.back());
    }
    void set_clip(const litehtml::position&, const litehtml::border_radiuses&) final { }

protected:
    ~LayoutClient() = default;
    litehtml::document::ptr layOut(const char* html, const char* plainStyle)
    {
        return litehtml::document::createFromString(html, this, plainStyle);
    }
};

#else

inline const litehtml::element& lookOf(const litehtml::element& element)
{
    return element;
}

inline std::vector<litehtml::element::ptr> childrenOf(const litehtml::element& element)
{
    std::vector<litehtml::element::ptr> children;
    for (int i = 0; i < static_cast<int>(element.get_children_count()); ++i)
        children.push_back(element.get_child(i));
    return children;
}

class LayoutClient : public litehtml::document_container {
public:
    virtual void fillGround(const litehtml::background_paint& ground) = 0;

    void draw_background(litehtml::uint_ptr, const litehtml::background_paint& ground) final { fillGround(ground); }
    void set_clip(const litehtml::position&, const litehtml::border_radiuses&, bool, bool) final { }

protected:
    ~LayoutClient() = default;
    litehtml::document::ptr layOut(const char* html, const char* plainStyle)
    {
        _context = {};
        _context.load_master_stylesheet(plainStyle);
        return litehtml::document::createFromUTF8(html, this, &_context);
    }

private:
    litehtml::context _context;
};

#endif

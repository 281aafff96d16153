#include "engine/platform/WebPage.h"

#include "engine/display/Painter.h"
#include "engine/net/Http.h"
#include "engine/platform/LayoutEngine.h"
#include "engine/text/SystemFont.h"
#include "engine/text/Utf8.h"

#include <algorithm>
#include <cctype>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <cstring>
#include <gumbo.h>
// They need the layout engine's main header.
#include <litehtml/el_anchor.h>
#include <litehtml/el_base.h>
#include <litehtml/el_body.h>
#include <litehtml/el_break.h>
#include <litehtml/el_div.h>
#include <litehtml/el_font.h>
#include <litehtml/el_image.h>
#include <litehtml/el_link.h>
#include <litehtml/el_para.h>
#include <litehtml/el_table.h>
#include <litehtml/el_td.h>
#include <litehtml/el_title.h>
#include <litehtml/el_tr.h>

namespace {

constexpr int StripHeight = 512; // screen pixels of one texture
constexpr int MostStrips = 64; // of a page; what lies below is not shown
constexpr double DragSlop = 10; // a finger that moves less taps
constexpr std::size_t MostStyles = 8;

// The layout takes some stack for each element, and up to three times as long for each box within a box whose
// width depends on what it holds.
constexpr std::size_t MostBytes = 512 << 10;
constexpr int MostTags = 4000; // of open elements the parser looks through all for each tag
constexpr int MostRules = 10000; // of a style sheet: each is tried with each element
constexpr int DeepestNesting = 250, DeepestBoxes = 8;
constexpr std::size_t MostNestedText = 4 << 20; // bytes, each counted once for every element around it
constexpr std::chrono::milliseconds MostStyling{500};
constexpr int MostColumns = 100; // of one cell: each takes memory
constexpr int LargestLetters = 300; // page pixels

// How elements look that the page itself says nothing about.
constexpr const char* PlainStyle = R"(
html, body, div, p, h1, h2, h3, h4, h5, h6, ul, ol, dl, dt, dd, blockquote, pre, hr, form, center, address,
section, article, header, footer, nav, main, figure, aside { display: block }
head, script, style, title, meta, link, template { display: none }
body { margin: 8px }
h1 { font-size: 2em; margin: 0.67em 0 } h2 { font-size: 1.5em; margin: 0.83em 0 } h3 { font-size: 1.17em; margin: 1em 0 }
h1, h2, h3, h4, h5, h6, b, strong, th { font-weight: bold }
p, ul, ol, dl, blockquote, pre { margin: 1em 0 }
ul, ol { padding-left: 40px } ul { list-style-type: disc } ol { list-style-type: decimal } li { display: list-item }
center, th { text-align: center }
hr { border-top: 1px solid #888; margin: 8px 0 }
a { color: #1a56c4; text-decoration: underline } u { text-decoration: underline } pre { white-space: pre }
table { display: table; border-spacing: 2px } tr { display: table-row } td, th { display: table-cell; padding: 1px }
thead { display: table-header-group } tbody { display: table-row-group } tfoot { display: table-footer-group }
)";

struct Font {
    const SystemFont& face;
    int size;
    bool isUnderlined;

    double widthOf(std::u32string_view text) const
    {
        double width = 0;
        for (const char32_t character : text)
            width += face.advance(character, 0) * size;
        return width;
    }
};

const Font& fontOf(litehtml::uint_ptr font)
{
    return *reinterpret_cast<const Font*>(font);
}

// How long the rules of style sheets are tried. Few letters, such as "p~p~p~p~p~p", can ask for years.
class Patience {
public:
    void renew() { _end = std::chrono::steady_clock::now() + MostStyling, _isOver = false; }
    bool isOver()
    {
        constexpr int triesBetweenLooks = 256; // at the clock

        if (++_tries % triesBetweenLooks == 0)
            _isOver = std::chrono::steady_clock::now() > _end;
        return _isOver;
    }

private:
    std::chrono::steady_clock::time_point _end;
    unsigned _tries = 0;
    bool _isOver = false;
};

template <class Tag>
class Styled : public Tag {
public:
    Styled(const litehtml::document::ptr& document, Patience& patience) : Tag(document), _patience(patience) { }

    using Tag::select;
    int select(const litehtml::css_selector& rule, bool withStates) override
    {
        return _patience.isOver() ? litehtml::select_no_match : Tag::select(rule, withStates);
    }

private:
    Patience& _patience;
};

template <class Tag>
litehtml::element::ptr styled(const litehtml::document::ptr& document, Patience& patience)
{
    return std::make_shared<Styled<Tag>>(document, patience);
}

// A cell whose page can't make a table of any width.
class Cell : public litehtml::el_td {
public:
    using el_td::el_td;
    void set_attr(const char* name, const char* value) override
    {
        const bool isTooWide = std::string_view(name) == "colspan" && std::atoi(value) > MostColumns;
        el_td::set_attr(name, isTooWide ? std::to_string(MostColumns).c_str() : value);
    }
};

// What holds others, by name; the rest are plain.
constexpr std::pair<std::string_view, litehtml::element::ptr (*)(const litehtml::document::ptr&, Patience&)> Tags[]
    = {{"a", styled<litehtml::el_anchor>}, {"base", styled<litehtml::el_base>}, {"body", styled<litehtml::el_body>},
        {"br", styled<litehtml::el_break>}, {"div", styled<litehtml::el_div>}, {"font", styled<litehtml::el_font>},
        {"img", styled<litehtml::el_image>}, {"link", styled<litehtml::el_link>}, {"p", styled<litehtml::el_para>},
        {"table", styled<litehtml::el_table>}, {"td", styled<Cell>}, {"th", styled<Cell>},
        {"title", styled<litehtml::el_title>}, {"tr", styled<litehtml::el_tr>}};

bool isTooLong(std::string_view file)
{
    return file.size() > MostBytes || std::ranges::count(file, '{') > MostRules;
}

std::string escaped(const std::string& text)
{
    std::string result;
    for (const char character : text)
        result += character == '<' ? "&lt;" : character == '&' ? "&amp;" : std::string(1, character);
    return result;
}

int boxesWithin(const litehtml::element& element)
{
    int most = 0;
    for (const litehtml::element::ptr& child : childrenOf(element))
        most = std::max(most, boxesWithin(*child));
    const auto display = lookOf(element).get_display();
    const bool fitsContents = display == litehtml::display_table || display == litehtml::display_inline_table
        || display == litehtml::display_inline_block || lookOf(element).get_float() != litehtml::float_none;
    return most + fitsContents;
}

} // namespace

// The page as the layout engine sees it, and the pixels that it is painted into.
class WebPage::Layout final : public LayoutClient {
public:
    explicit Layout(WebPage& page) : _page(page)
    {
        read(page._html.c_str());
        if (_document && boxesWithin(*_document->root()) > DeepestBoxes)
            read("<h3>This page is too large.</h3>");
        if (_document)
            _document->render(static_cast<int>(page._width / page._scale));
    }

    double height() const { return _document ? _document->height() * _page._scale : 0; }

    Bitmap paint(int top, int height)
    {
        _top = top;
        _bitmap = {static_cast<int>(_page._width), height, {}, true};
        _bitmap.rgba.assign(std::size_t(4) * _bitmap.width * height, 255);
        const double scale = _page._scale;
        const litehtml::position clip(0, static_cast<int>(top / scale), static_cast<int>(_page._width / scale) + 1,
            static_cast<int>(height / scale) + 2);
        _document->draw(0, 0, 0, &clip);
        return std::move(_bitmap);
    }

    std::string linkAt(double x, double y)
    {
        _link.clear();
        if (!_document)
            return {};
        _patience.renew();
        const int atX = static_cast<int>(x / _page._scale), atY = static_cast<int>(y / _page._scale);
        litehtml::position::vector changed;
        _document->on_mouse_over(atX, atY, atX, atY, changed);
        _document->on_lbutton_down(atX, atY, atX, atY, changed);
        _document->on_lbutton_up(atX, atY, atX, atY, changed);
        return _link;
    }

    std::map<std::pair<int, int>, Shown> words; // what was painted, by place

    // --- What the layout engine asks for

    litehtml::uint_ptr create_font(const char*, int size, int weight, litehtml::font_style, unsigned decoration,
        litehtml::font_metrics* metrics) override
    {
        size = std::min(size, LargestLetters);
        const SystemFont& face = weight >= 600 ? SystemFont::bold() : SystemFont::regular();
        metrics->height = static_cast<int>(std::lround(face.lineHeight() * size));
        metrics->ascent = static_cast<int>(std::lround(face.ascent() * size));
        metrics->descent = metrics->height - metrics->ascent;
        metrics->x_height = size / 2;
        metrics->draw_spaces = decoration != 0;
        return reinterpret_cast<litehtml::uint_ptr>(
            new Font{face, size, (decoration & litehtml::font_decoration_underline) != 0});
    }
    void delete_font(litehtml::uint_ptr font) override { delete &fontOf(font); }
    int text_width(const char* text, litehtml::uint_ptr font) override
    {
        return static_cast<int>(std::ceil(fontOf(font).widthOf(characters(text))));
    }

    void draw_text(litehtml::uint_ptr, const char* text, litehtml::uint_ptr handle, litehtml::web_color colour,
        const litehtml::position& place) override
    {
        const Font& font = fontOf(handle);
        const double scale = _page._scale, size = font.size * scale;
        const double base = place.y * scale + font.face.ascent() * size;
        double x = place.x * scale;
        for (const char32_t character : characters(text)) {
            if (const auto glyph = font.face.draw(character, size))
                stamp(*glyph, static_cast<int>(std::lround(x)), static_cast<int>(std::lround(base)) - _top, colour);
            x += font.face.advance(character, 0) * size;
        }
        if (font.isUnderlined)
            fill(place.x * scale, base + size / 10, x - place.x * scale, std::max(1.0, size / 16), colour);
        if (std::string_view(text).find_first_not_of(" \t\r\n") != std::string_view::npos)
            words[{place.y, place.x}] = {text, true, {place.x * scale, place.y * scale, x - place.x * scale, size}};
    }

    void draw_list_marker(litehtml::uint_ptr, const litehtml::list_marker& marker) override
    {
        const double scale = _page._scale, size = marker.pos.height * scale / 3;
        fill(marker.pos.x * scale + size, marker.pos.y * scale + size, size, size, marker.color);
    }

    void fillGround(const litehtml::background_paint& ground) override
    {
        const litehtml::position& box = ground.is_root ? ground.border_box : ground.clip_box;
        fillBox(box.x, box.y, box.width, box.height, ground.color);
    }

    void draw_borders(
        litehtml::uint_ptr, const litehtml::borders& borders, const litehtml::position& box, bool) override
    {
        fillBox(box.x, box.y, box.width, borders.top.width, borders.top.color);
        fillBox(box.x, box.bottom() - borders.bottom.width, box.width, borders.bottom.width, borders.bottom.color);
        fillBox(box.x, box.y, borders.left.width, box.height, borders.left.color);
        fillBox(box.right() - borders.right.width, box.y, borders.right.width, box.height, borders.right.color);
    }

    void import_css(std::string& text, const std::string& url, std::string& base) override
    {
        const std::string address = resolveUrl(base.empty() ? _page._url : base, url);
        const auto known = _page._styles.find(address);
        if (known == _page._styles.end()) {
            if (_page._asked.size() < MostStyles)
                _page._asked.insert(address);
        } else if (_given.insert(address).second) { // a style sheet may import itself
            text = known->second;
        }
        base = address;
    }

    void on_anchor_click(const char* url, const litehtml::element::ptr&) override { _link = url; }
    void get_client_rect(litehtml::position& client) const override
    {
        client = {0, 0, static_cast<int>(_page._width / _page._scale), static_cast<int>(_page._height / _page._scale)};
    }
    void get_media_features(litehtml::media_features& media) const override
    {
        litehtml::position client;
        get_client_rect(client);
        media = {};
        media.type = litehtml::media_type_screen;
        media.width = media.device_width = client.width;
        media.height = media.device_height = client.height;
        media.color = 8;
        media.resolution = 96;
    }
    int pt_to_px(int points) const override { return points * 4 / 3; }
    int get_default_font_size() const override { return 16; }
    const char* get_default_font_name() const override { return "sans-serif"; }

    // Pictures take no room, and what lies outside the page is cut by its textures.
    void load_image(const char*, const char*, bool) override { }
    void get_image_size(const char*, const char*, litehtml::size& size) override { size = {}; }
    void del_clip() override { }
    void set_caption(const char*) override { }
    void set_base_url(const char*) override { }
    void link(const litehtml::document::ptr&, const litehtml::element::ptr&) override { }
    void set_cursor(const char*) override { }
    void transform_text(std::string&, litehtml::text_transform) override { }
    litehtml::element::ptr create_element(
        const char* name, const litehtml::string_map&, const litehtml::document::ptr& document) override
    {
        const std::string_view tag = name;
        if (tag == "style" || tag == "script") // they hold no elements
            return nullptr;
        const auto known = std::ranges::find(Tags, tag, [](const auto& entry) { return entry.first; });
        return (known == std::end(Tags) ? styled<litehtml::html_tag> : known->second)(document, _patience);
    }
    void get_language(std::string& language, std::string& culture) const override { language = "en", culture.clear(); }

private:
    void read(const char* html)
    {
        _patience.renew();
        _document = layOut(html, PlainStyle);
    }

    void blend(int x, int y, litehtml::web_color colour, int coverage)
    {
        if (x < 0 || y < 0 || x >= _bitmap.width || y >= _bitmap.height)
            return;
        std::uint8_t* pixel = &_bitmap.rgba[std::size_t(4) * (std::size_t(y) * _bitmap.width + x)];
        const int cover = coverage * colour.alpha / 255;
        const int channels[] = {colour.red, colour.green, colour.blue};
        for (int i = 0; i < 3; ++i)
            pixel[i] = static_cast<std::uint8_t>((channels[i] * cover + pixel[i] * (255 - cover)) / 255);
    }

    void stamp(const Glyph& glyph, int x, int base, litehtml::web_color colour)
    {
        for (int row = 0; row < glyph.height; ++row)
            for (int column = 0; column < glyph.width; ++column)
                blend(x + glyph.left + column, base - glyph.top + row, colour,
                    glyph.coverage[std::size_t(row) * glyph.width + column]);
    }

    void fillBox(int x, int y, int width, int height, litehtml::web_color colour)
    {
        const double scale = _page._scale;
        fill(x * scale, y * scale, width * scale, height * scale, colour);
    }

    void fill(double x, double y, double width, double height, litehtml::web_color colour)
    {
        if (colour.alpha == 0 || width <= 0 || height <= 0)
            return;
        const int left = std::max(0, static_cast<int>(std::lround(x)));
        const int right = std::min(_bitmap.width, static_cast<int>(std::lround(x + width)));
        const int top = std::max(0, static_cast<int>(std::lround(y)) - _top);
        const int bottom = std::min(_bitmap.height, static_cast<int>(std::lround(y + height)) - _top);
        for (int row = top; row < bottom; ++row)
            for (int column = left; column < right; ++column)
                blend(column, row, colour, 255);
    }

    WebPage& _page;
    Patience _patience;
    litehtml::document::ptr _document;
    Bitmap _bitmap; // one strip, while it is painted
    int _top = 0; // of the strip
    std::string _link;
    std::set<std::string> _given; // style sheets, by address
};

WebPage::WebPage(double width, double height, double scale)
    : _width(std::floor(width)), _height(std::floor(height)), _scale(scale)
{
}

WebPage::~WebPage() = default;

void WebPage::disposing()
{
    for (const HttpId request : _requests)
        abandonHttp(request);
    _strips.clear();
    _layout = nullptr;
    DisplayObject::disposing();
}

bool WebPage::canLayOut(std::string_view page)
{
    if (isTooLong(page) || std::ranges::count(page, '<') > MostTags)
        return false;
    // Only the parser knows which elements are open: end tags may lie in comments, or end nothing.
    const std::shared_ptr<GumboOutput> parsed(gumbo_parse_with_options(&kGumboDefaultOptions, page.data(), page.size()),
        [](GumboOutput* output) { gumbo_destroy_output(&kGumboDefaultOptions, output); });
    std::size_t nestedText = 0;
    std::vector<std::pair<const GumboNode*, int>> left{{parsed->root, 0}};
    while (!left.empty()) {
        const auto [node, depth] = left.back();
        left.pop_back();
        if (node->type == GUMBO_NODE_TEXT && (nestedText += depth * std::strlen(node->v.text.text)) > MostNestedText)
            return false;
        if (node->type != GUMBO_NODE_ELEMENT)
            continue;
        if (depth > DeepestNesting)
            return false;
        const GumboVector& children = node->v.element.children;
        for (unsigned i = 0; i < children.length; ++i)
            left.emplace_back(static_cast<const GumboNode*>(children.data[i]), depth + 1);
    }
    return true;
}

void WebPage::load(const std::string& url)
{
    for (const HttpId request : std::exchange(_requests, {}))
        abandonHttp(request);
    _url = resolveUrl(_url, url);
    _styles.clear();
    _asked.clear();
    const auto fail = [this](const std::string& reason) {
        show("<h3>This page could not be opened.</h3><p>" + escaped(reason) + "</p>");
    };
    if (_url.empty())
        return fail("It is no address of the web.");
    HttpRequest request{_url};
    request.onComplete = whileAlive(this, [this, fail](std::string page) {
        if (canLayOut(page))
            show(std::move(page));
        else
            fail("It is too large.");
    });
    request.onError = whileAlive(this, fail);
    _requests.push_back(sendHttp(std::move(request)));
}

void WebPage::show(std::string html)
{
    _html = std::move(html);
    _scrolled = 0;
    layOut();
    fetchStyles();
}

void WebPage::fetchStyles()
{
    for (const std::string& address : _asked) {
        if (address.empty() || !_styles.try_emplace(address).second)
            continue;
        HttpRequest request{address};
        request.onComplete = whileAlive(this, [this, address](std::string style) {
            if (isTooLong(style))
                return;
            _styles[address] = std::move(style);
            layOut();
        });
        _requests.push_back(sendHttp(std::move(request)));
    }
}

void WebPage::layOut()
{
    _layout = std::make_unique<Layout>(*this);
    const int strips = static_cast<int>(std::ceil(std::max(_layout->height(), _height) / StripHeight));
    _strips.assign(std::min(strips, MostStrips), nullptr);
}

Texture* WebPage::strip(int index)
{
    Ref<Texture>& texture = _strips[index];
    if (!texture)
        texture = Texture::fromBitmap(_layout->paint(index * StripHeight, StripHeight));
    return texture.get();
}

void WebPage::draw(Painter& painter, const Matrix& matrix, double alpha)
{
    painter.pushClip(matrix.mapBounds(bounds()));
    for (int i = 0; i < static_cast<int>(_strips.size()); ++i) {
        const double top = i * StripHeight - _scrolled;
        if (top + StripHeight <= 0 || top >= _height)
            continue;
        drawPicture(painter, strip(i), {0, top, _width, StripHeight}, matrix, alpha);
    }
    painter.popClip();
}

std::vector<Shown> WebPage::shown() const
{
    std::vector<Shown> result;
    if (_layout)
        for (auto [place, word] : _layout->words) {
            word.area.y -= _scrolled;
            if (word.area.y >= 0 && word.area.y + word.area.height <= _height)
                result.push_back(std::move(word));
        }
    return result;
}

void WebPage::touched(const Touch& touch)
{
    if (touch.moved() && _layout) {
        const double lowest = std::max(0.0, std::min(_layout->height(), double(MostStrips * StripHeight)) - _height);
        _scrolled = std::clamp(_scrolled - (touch.position.y - touch.previous.y), 0.0, lowest);
    }
    const Point way{touch.position.x - touch.start.x, touch.position.y - touch.start.y};
    if (touch.ended() && std::hypot(way.x, way.y) < DragSlop) {
        const Point place = toLocal(touch.position);
        follow(place.x, place.y + _scrolled);
    }
    DisplayObject::touched(touch);
}

void WebPage::follow(double x, double y)
{
    if (const std::string link = _layout ? _layout->linkAt(x, y) : ""; !link.empty())
        load(link);
}

#include "drive/Eyes.h"

#include <algorithm>
#include <fstream>
#include <set>
#include <sstream>

namespace {

constexpr double FaintestAlpha = 0.05;
constexpr std::size_t MostDescribed = 60;

// Walks through the tree in the order of drawing.
class Walk {
public:
    explicit Walk(Screen& screen) : _screen(screen)
    {
        visit(screen, {}, {0, 0, double(screen.stageWidth()), double(screen.stageHeight())}, 1);
    }

    std::vector<Eyes::Seen> seen()
    {
        std::vector<Eyes::Seen> all;
        for (auto& [object, seen] : _found) {
            seen.touchable = reaches(*object, seen.middle());
            all.push_back(std::move(seen));
        }
        std::ranges::reverse(all);
        return all;
    }

private:
    void visit(DisplayObject& object, const Matrix& outer, const Rectangle& window, double outerAlpha)
    {
        const double alpha = outerAlpha * object.alpha();
        if (!object.visible() || alpha < FaintestAlpha)
            return;
        const Matrix matrix = object.matrix().then(outer);
        _order[&object] = static_cast<int>(_order.size());
        for (auto& [name, isText, area] : object.shown()) {
            const Rectangle inSight = matrix.mapBounds(area).intersection(window);
            if (!inSight.empty())
                _found.push_back({&object, {name, isText, inSight, false}});
        }
        if (auto* container = dynamic_cast<Container*>(&object)) {
            Rectangle inner = window;
            if (container->clip())
                inner = inner.intersection(matrix.mapBounds(*container->clip()));
            for (int i = 0; i < container->childCount(); ++i)
                visit(*container->childAt(i), matrix, inner, alpha);
        }
    }

    // Whatever takes the touch must not lie above the object, its own neighbours aside: rows lay a
    // transparent rectangle over themselves.
    bool reaches(const DisplayObject& object, Point place) const
    {
        const DisplayObject* hit = _screen.hitTest(place);
        if (!hit || hit == &_screen)
            return false;
        const auto order = _order.find(hit);
        return (order != _order.end() && order->second <= _order.at(&object))
            || (object.parent() && hit->isWithin(*object.parent()));
    }

    Screen& _screen;
    std::map<const DisplayObject*, int> _order;
    std::vector<std::pair<DisplayObject*, Eyes::Seen>> _found;
};

bool isDigit(char letter)
{
    return letter >= '0' && letter <= '9';
}

// A number means the whole number: the player reads no "4" in "40".
bool says(const std::string& text, const std::string& words)
{
    for (auto from = text.find(words); from != std::string::npos; from = text.find(words, from + 1)) {
        const auto to = from + words.size();
        const bool beginsWithin = from > 0 && isDigit(text[from - 1]) && isDigit(text[from]);
        const bool endsWithin = to > 0 && to < text.size() && isDigit(text[to - 1]) && isDigit(text[to]);
        if (!beginsWithin && !endsWithin)
            return true;
    }
    return false;
}

// "gclick_05" is a frame of the clip "gclick".
bool isFrameOf(const std::string& picture, const std::string& clip)
{
    return picture.size() == clip.size() + 3 && picture.starts_with(clip + '_') && isDigit(picture[clip.size() + 1])
        && isDigit(picture.back());
}

} // namespace

Eyes::Eyes(const std::string& packFolder)
{
    std::ifstream captions(packFolder + "/captions.tsv");
    for (std::string line; std::getline(captions, line);)
        if (const auto tab = line.find('\t'); tab != std::string::npos)
            _captions[line.substr(0, tab)] = line.substr(tab + 1);
}

std::vector<Eyes::Seen> Eyes::look(Screen& screen) const
{
    return Walk(screen).seen();
}

bool Eyes::means(const Seen& seen, const std::string& wanted) const
{
    if (!wanted.starts_with('"'))
        return !seen.isText && (seen.name == wanted || isFrameOf(seen.name, wanted));
    const std::string words = wanted.substr(1, wanted.size() - 2);
    if (seen.isText)
        return says(seen.name, words);
    const auto caption = _captions.find(seen.name);
    return caption != _captions.end() && caption->second == words;
}

std::string Eyes::describe(Screen& screen) const
{
    std::set<std::string> told;
    std::ostringstream words;
    for (const Seen& seen : look(screen)) {
        const auto caption = _captions.find(seen.name);
        const std::string name = seen.isText ? '"' + seen.name + '"'
            : caption == _captions.end()     ? seen.name
                                             : seen.name + " (\"" + caption->second + "\")";
        if (told.size() < MostDescribed && told.insert(name).second)
            words << (told.size() > 1 ? ", " : "") << name << (seen.touchable ? "" : " [covered]");
    }
    return told.empty() ? "nothing" : words.str();
}

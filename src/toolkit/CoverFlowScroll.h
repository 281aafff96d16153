#pragma once

#include "engine/data/Value.h"
#include "engine/display/Image.h"
#include "toolkit/BaseSprite.h"

// A picture that turns about its vertical axis: one side comes nearer, the other one shrinks.
class CoverFlowImage : public Image {
public:
    using Image::Image;

    double imageWidth() const { return texture() ? texture()->width() : 0; }
    double imageHeight() const { return texture() ? texture()->height() : 0; }

    double rotationY() const { return _rotationY; }
    void setRotationY(double turn); // 180 is a half turn
    void setTexture(Ref<Texture> texture) override; // takes its size, and faces the player again

private:
    double _rotationY = 0;
};

// A row of pictures, the current one in the middle. Those beside it are turned away and stand
// stacked behind it. The player drags the row sideways, and it comes to rest on a whole picture.
class CoverFlowScroll : public BaseSprite {
public:
    // Each item names its picture in "texture"; all else in it is the owner's. He gets the item back
    // when its picture has come to the middle, the first one as soon as the row is shown.
    CoverFlowScroll(const Value& dataArr, int init, std::function<void(const Value& item)> callBack);

    double currentIndex() const { return _currentIndex; } // a fraction while the row moves
    void validateNow();

protected:
    void build() override;

private:
    struct Item {
        Value data;
        Ref<Image> source; // gets its texture once that has been loaded
        Ref<Texture> shown;
    };

    void onStep();
    void drag(const Touch& touch);
    void turnTo(double index);
    void snap();
    void stopSnap();
    void showPictures();
    void announce();

    std::vector<Item> _items;
    std::function<void(const Value&)> _callBack;
    Ref<BaseSprite> _cards;
    double _width = 0, _height = 0; // of the first picture
    double _currentIndex;
    int _announced = -1;

    std::optional<int> _finger; // that drags the row
    double _beginIndex = 0;
    double _beginPosition = 0, _lastPosition = 0; // from -1 at the left edge to 1 at the right one
    bool _snaps = false;
    double _target = 0;
};

#pragma once

#include "core/Stage.h"
#include "toolkit/BaseSprite.h"

#include <string>

// The message box: a text and up to four buttons. The client has one, filled anew for each use.
class MsgBoxPanel : public BaseSprite {
public:
    MsgBoxPanel(double x, double y) : _posX(x), _posY(y) { }

    void init(const std::string& text, Box type, Action success, Action fail, bool isAuto = false);

protected:
    void build() override;

private:
    void addButtons(Box type);
    void succeed();
    void refuse();

    double _posX, _posY;
    Ref<BaseSprite> _sheet; // the text and its buttons
    Action _success, _fail;
    unsigned _filling = 0; // an automatic press belongs to one filling only
};

// The toast: a short text that pops up and goes away.
class MsgBoxWarnPanel : public BaseSprite {
public:
    MsgBoxWarnPanel(double x, double y) : _posX(x), _posY(y) { }

    // `then` runs 1.5 s later, when the toast has been read.
    void init(const std::string& text, Action then = {});
    void remove(Action then = {}); // shrinks and fades
    void remove_alpha(Action then = {}); // fades

protected:
    void build() override;

private:
    double _posX, _posY;
};

// The second kind of box, over a dark cover. Family screens use it, a new one each time; closing
// one closes all that are open.
class NewMsgBoxPanel : public BaseSprite {
public:
    NewMsgBoxPanel(double x, double y) : _posX(x), _posY(y) { }

    void init(const std::string& text, FamilyBox type, Action success, Action fail);

protected:
    void build() override;

private:
    double _posX, _posY;
};

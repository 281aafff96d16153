#pragma once

#include "toolkit/BaseView.h"

class ScrollContainer;

// The screen under the whole way into the game. First it shows that things are loading; once an
// account has signed in, the player chooses a server here and enters.
class ServersLoginPanel : public BaseSprite {
public:
    // The account's characters by server path: time, role_name, level. Null before a sign-in.
    static inline Value RolesInfo;

    // --- While things load.
    void showDynamicLoad(const std::string& text);
    void loadingOk();

    // --- The server choice.
    void init(); // shows it, with the server where the account played last
    void loginGame(); // enters the chosen server, once
    void enteringFailed(); // gives the choice back to the player, as he left it
    void serversChoose(); // opens or closes the list of servers
    void outServersChoose(const Value& server);

protected:
    void build() override;

private:
    void showArt();
    void showDots();
    void showDot();
    void loginOut();
    void showChoice(const Value& server);
    void choose(const Value& server);
    Value usualServer() const;
    void removeChoice();

    Ref<BaseSprite> _loading, _dots, _choice;
    Ref<DisplayObject> _progress;
    std::string _progressText;
    unsigned _dotTimer = 0;
    int _dotCount = 0;

    Value _server; // the chosen one
    Ref<DisplayObject> _currentRow;
    Ref<ScrollContainer> _list;
    bool _isEntering = false;
};

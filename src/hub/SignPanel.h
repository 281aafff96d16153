#pragma once

#include "core/BaseController.h"
#include "hub/InputDialog.h"

// Signs an account in: typed by the player, picked from those that this device knows, or by itself
// for an account that is marked so. Then it closes and calls back.
class SignPanel : public InputDialog {
public:
    SignPanel(const Value& accounts, Action callback);

    // Of the accounts that sign in by themselves the one that was used last. Null when there is none.
    Value marked() const;
    // Signs a stored account in without showing the dialog; it appears when that fails.
    void login(const Value& account = {});
    void changeAccount(Value account); // puts it into the fields

protected:
    void build() override;

private:
    void addAutoLogin();
    void toggleList();
    void closeList();
    void send();
    void answered(const Value& reply);
    void succeed(const Value& roles);
    void refuse();
    void connectFailed();
    void comeBack();

    std::vector<Value> _accounts;
    Value _current; // the one that was last put into the fields
    Action _callback;
    Value _attempt; // id, pw, token, auto
    int _failures = 0; // lost connections in a row
    unsigned _retry = 0;
    bool _auto = false;

    Ref<NativeText> _id, _password;
    Ref<Image> _tick;
    Ref<BaseSprite> _list;
};

// Makes a new account, signs it in and calls back.
class CreateAccountPanel : public InputDialog {
public:
    CreateAccountPanel(Action callback, double x, double y) : _callback(std::move(callback)), _posX(x), _posY(y) { }

protected:
    void build() override;

private:
    void confirm();
    void signIn(const Value& account);
    void close();

    Action _callback;
    double _posX, _posY;
    Value _created; // an account whose sign-in has failed: the next try only signs it in
    Ref<NativeText> _id, _password, _again;
};

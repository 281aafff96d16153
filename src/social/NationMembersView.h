#pragma once

#include "social/NationPage.h"
#include "social/PlayerRow.h"

class BaseChooser;
class NativeText;

// Who belongs to this country, and a field to look for somebody by his name.
class NationMembersView : public NationPage {
public:
    using NationPage::NationPage;

protected:
    void build() override;

private:
    void search(const std::string& name);

    Ref<NativeText> _name;
    Ref<BaseChooser> _members;
};

class MemberView : public PlayerRow {
public:
    MemberView(int dataIndex, Value config) : PlayerRow(dataIndex, std::move(config), NationLook) { }

protected:
    void build() override
    {
        PlayerRow::build();
        tell({nameWithServer(), level()});
    }
};

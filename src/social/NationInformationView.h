#pragma once

#include "social/NationPage.h"

class NoticeEditor;

// How a country stands: its leader, people, cities, funds and technology. Its own members also read its notice and
// what they have earned; the leader writes the notice while the war is open.
class NationInformationView : public NationPage {
public:
    using NationPage::NationPage;

    // 1000000, 100K: from a million on in few characters.
    static std::string getNumberText(double number);

protected:
    void build() override;

private:
    void showCountry(double drop);
    void showPlayer();
    void showNotice();
    void showProp();

    Ref<NoticeEditor> _notice;
};

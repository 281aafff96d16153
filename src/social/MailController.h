#pragma once

#include "core/BaseController.h"

// The mail box. Each answer brings the whole box, which the list of mails then shows.
class MailController : public BaseController {
public:
    static bool hasAwards(const Value& mail);

    void initMail();
    void getMail(const Value& key); // takes the awards of a mail
    void delMail(const Value& key);
    // For who takes many: the box that names the awards closes by itself, and then `confirmed` runs.
    void getAutoMail(const Value& key, Action confirmed);

private:
    void order(const std::string& command, const Value& key, Action confirmed = {});
};

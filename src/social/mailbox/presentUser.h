/*
 * A list row that keeps a copy of one present, shows it and offers to take it.
 */
#pragma once
#include "engine/core/Component.h"
#include "protocol/MailMessages.h"

// A present and who sent it.
class presentUser : public Component {
public:
    static void Describe(ComponentInfo& info);

    void setUserInfo(const Struct::PostalMailInfo& present, int index);
    void SendGetFreeChips();
    void SendGetItem();

private:
    Struct::PostalMailInfo _present;
};

/*
 * Sends a player's lines one at a time: OnSent or GiveBack takes the first off the queue and
 * starts the next.
 */
#include "client/Outbox.h"

#include "client/player/MyUserData.h"

void Outbox::Init(Component* owner, Sender send, Taker giveBack)
{
    _owner = owner;
    _send = std::move(send);
    _giveBack = std::move(giveBack);
}

void Outbox::Send(uint64_t to, std::string text)
{
    _lines.push_back({ MyUserData::Instance()->playerUid(), to, std::move(text) });
    if (_lines.size() == 1)
        SendFirst();
}

void Outbox::SendFirst()
{
    // Two equal lines in a row are both meant. TapRequests keeps an answered request for another
    // moment, so without MayRepeat the second would be refused.
    const UntilAnswered until { .OnAccepted = { _owner, [this] { OnSent(); } },
        .OnFailed = { _owner, [this](ResultCode) { GiveBack(); } },
        .MayRepeat = true };
    if (!_lines.empty() && !_send(_lines.front(), until))
        GiveBack();
}

void Outbox::OnSent()
{
    _lines.pop_front();
    SendFirst();
}

void Outbox::GiveBack()
{
    Line back = std::move(_lines.front());
    _lines.pop_front();
    // With "a" to 7, "b" to 8 and "c" to 7, a failure of "a" gives back "a c", and "b" goes out
    // next.
    std::erase_if(_lines, [&](const Line& line) {
        const bool isSame = line.To == back.To;
        if (isSame)
            back.Text += " " + line.Text;
        return isSame;
    });
    _giveBack(back);
    SendFirst();
}

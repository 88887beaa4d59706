#pragma once
#include <deque>

#include "client/TapRequests.h"

// Takes the lines that a player finishes, also faster than they are answered: each goes out after the answer to the one
// before. What can't be sent comes back to him, with all that waits for the same reader, as one text.
class Outbox {
public:
    struct Line {
        uint64_t From, To; // the player, and whom or which table he writes to
        std::string Text;

        std::string Before(const std::string& written) const { return written.empty() ? Text : Text + " " + written; }
    };
    using Sender = std::function<bool(const Line&, UntilAnswered)>; // through TapRequests
    using Taker = std::function<void(const Line&)>;

    void Init(Component* owner, Sender send, Taker giveBack);
    void Send(uint64_t to, std::string text);

private:
    void SendFirst();
    void OnSent();
    void GiveBack();

    Component* _owner = nullptr; // it holds this one
    Sender _send;
    Taker _giveBack;
    std::deque<Line> _lines; // the first is on its way
};

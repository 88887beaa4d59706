#pragma once
#include <optional>
#include <vector>

#include "base/shared/SingletonComponent.h"
#include "client/GameClient.h"
#include "protocol/ResultCode.h"

class Button;

// What a tap changes until its request has ended.
struct UntilAnswered {
    std::vector<Ref<Button>> Buttons; // off until a moment after the answer: a double tap must not hit what follows
    Callback OnAccepted;
    // Puts back what else the tap has changed: with the refusal's code, or ExpiredTime when no answer comes.
    Delegate<ResultCode> OnFailed;
    bool IsSilenceTold = true; // or OnFailed shows something then
    bool MayCost = false; // chips, which may be gone although no answer comes: then he reads that
    bool OutlivesLogin = false; // waits for the end of a login, and is sent again when one has come between
    double Timeout = 10; // seconds
    bool MayRepeat = false; // the same request twice is no double tap
    bool HasLoadingSign = false; // over everything: he does nothing else meanwhile
};

// Sends what the player taps for, so that it always ends, also when the server says nothing or the connection is lost:
// then the player reads so.
//
//   TapRequests::Send(Request::DeleteMessageMail { uid }, { .Buttons = { _delete } });
//
//   if (TapRequests::Send(Request::SendMessageMail { uid, text },
//           { .OnFailed = { this, [this, text](ResultCode) { _input->SetValue(text); } } }))
//       _input->SetValue("");
//
// A refusal is told by the answer's handler, which knows its code:
//
//   if (TellIfRefused(message.Result, "error DeleteMessageMail"))
//       return;
class TapRequests : public SingletonComponent<TapRequests> {
public:
    // False when nothing was sent: the same request or one of the buttons still waits, as after a double tap, or there
    // is no session. Then a login begins, after which the player reads that this has come to nothing.
    template <class Message> static bool Send(Message message, UntilAnswered until = {})
    {
        HoldemPacket<Message> packet(std::move(message));
        packet.FinalizeMark();
        return Instance()->SendPacket(packet, std::move(until));
    }
    // Is an answer to such a request awaited? Also while its handler runs.
    template <class Message> static bool IsOpen() { return Instance()->Find(Message::Wire.Number) != nullptr; }
    // For an answer's handler: answers don't say what they answer. None when it was given up, or sent elsewhere.
    template <class Message> static std::optional<Message> Answered()
    {
        const Asked* const request = Instance()->Find(Message::Wire.Number);
        return request ? std::optional(ReadMessage<Message>(request->Packet.DataStream)) : std::nullopt;
    }

private:
    struct Asked {
        Kuv::Net::KuvPacket Packet;
        UntilAnswered Until;
        double End; // in game time, which stands still in the background
        bool IsAnswered = false;
    };
    void OnCreated() override;
    void OnFrame() override;
    bool SendPacket(Kuv::Net::KuvPacket& packet, UntilAnswered until);
    void ShowSign(const UntilAnswered& until, bool isShown);
    Asked* Find(Command number);
    void OnAnswer(Command number, ResultCode result);
    void GiveUp(bool isCut);
    void SendAgain();

    std::vector<Asked> _requests; // the oldest first, as the server answers them
};
extern template class SingletonComponent<TapRequests>;

// As LogIfRefused, and the player reads that something went wrong.
bool TellIfRefused(int16_t result, const std::string& what, Refusal form = Refusal::Error);

/*
 * Sends the two numbers as text, such as "12|345", and only then starts the session's sequence
 * with them.
 */
#include "standin/session/ClientSession.h"

void ClientSession::ShakeHands(uint16_t a, uint16_t b) const
{
    const std::string text = std::to_string(a) + "|" + std::to_string(b);
    Kuv::Net::KuvCommonHead head;
    _session->Send(head, Bytes(text.begin(), text.end()));
    _session->InitSequence(a, b);
}

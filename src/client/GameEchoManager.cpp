/*
 * Answers the server's echoes from a routine that looks at a flag every two seconds, so several
 * echoes in between get one answer. The time of the last answer is the base for measuring silence.
 */
#include "client/GameEchoManager.h"

#include "client/GameClient.h"
#include "protocol/ServiceMessages.h"

static constexpr float kAnswerInterval = 2; // seconds

void GameEchoManager::OnCreated()
{
    SingletonComponent::OnCreated();
    _lastEchoReceivedTime = Clock::RealTime();
    StartRoutine(Answer());
}

void GameEchoManager::OnAppPause(bool isPause)
{
    SingletonComponent::OnAppPause(isPause);
    if (!isPause)
        _lastEchoReceivedTime = Clock::RealTime();
}

float GameEchoManager::elapsedSecFromLastEcho() const
{
    return float(std::floor(Clock::RealTime() - _lastEchoReceivedTime));
}

Routine GameEchoManager::Answer()
{
    for (;;) {
        // Reading the flag also clears it: each answer needs a new echo.
        if (std::exchange(canResponseNextFrame, false)) {
            GameClient::Instance()->SendPacket(Response::Echo {});
            _lastEchoReceivedTime = Clock::RealTime();
        }
        co_await Seconds { kAnswerInterval };
    }
}

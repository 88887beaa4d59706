#pragma once
#include "base/CoroutineManager.h"
#include "client/GameClient.h"
#include "ui/UIManager.h"
#include "ui/screen/SceneLoadingUI.h"

// Asks for a seat while the screen gets dark. That goes on when whoever asked is gone; the answer's handler or the game
// scene ends it.
template <class Message> void RequestSeat(Message message)
{
    CoroutineManager::Instance()->start(UIManager::Instance()->sceneLoadingUI()->BeginLoad("play_holdem"));
    GameClient::Instance()->SendPacket(std::move(message));
}

#pragma once
#include "base/shared/SingletonComponent.h"

// Answers the server's signs of life, and knows how long none was answered. Lives for the whole run.
class GameEchoManager : public SingletonComponent<GameEchoManager> {
public:
    void ReceiveEcho() { canResponseNextFrame = true; }
    // Whole seconds; a return from the background counts as an answer.
    float elapsedSecFromLastEcho() const;

private:
    void OnCreated() override;
    void OnAppPause(bool isPause) override;
    Routine Answer();

    bool canResponseNextFrame = false; // however many echoes came
    double _lastEchoReceivedTime = 0; // in real time
};

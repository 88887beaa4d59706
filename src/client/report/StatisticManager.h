#pragma once
#include "base/shared/SingletonComponent.h"

// Tells the game server once a day on what kind of device the game is played.
class StatisticManager : public SingletonComponent<StatisticManager> {
public:
    // For the main menu, at each visit.
    void SendBaseInfo();
};

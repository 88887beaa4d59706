#pragma once
#include <span>

#include "protocol/TableMessages.h"
#include "table/model/HoldemTableCtrler.h"
#include "ui/UIManager.h"

// The whole client with its menu, nine people and what servers would tell of them. Each sample screen begins with one.
class Sample {
public:
    explicit Sample(App& app);

    struct Person {
        const char* Name;
        const char* Photo;
        uint64_t Stack;
        uint32_t Item;
    };
    static const Person People[9]; // by their seats
    static constexpr int32_t kMySeat = 4;
    static constexpr uint32_t kTable = 7;
    static constexpr uint64_t Uid(int32_t seat) { return uint64_t(seat) + 1; }

    void GoToMenu();
    // On the common target, over the menu.
    template <class Record> void Open(Record record)
    {
        UIManager::Instance()->OpenPopupCommon(std::move(record));
        Wait(1);
        ShowPhotos();
    }
    void ShowPhotos() const; // of whoever was told of since
    static void OfferBonus(Money chips = 1040);

    // A ring game after the river: everybody has bet, one of them all he had.
    static Notify::HoldemTablePlayData AfterTheRiver();
    HoldemTableCtrler& Sit(Notify::HoldemTablePlayData table = AfterTheRiver(), GameRule rule = GameRule::RingGame,
        GamePlayers players = GamePlayers::Nine);

    void Wait(double seconds) { _app.Step(seconds); }
    static void Tap(const Component& part, const char* path);

private:
    App& _app;
};

struct SampleScreen {
    const char* Name;
    void (*Show)(Sample& sample);
};
// One for each file here.
std::span<const SampleScreen> EventSamples();
std::span<const SampleScreen> FriendSamples();
std::span<const SampleScreen> MenuSamples();
std::span<const SampleScreen> SlotMachineSamples();
std::span<const SampleScreen> TableSamples();

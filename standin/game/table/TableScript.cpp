/*
 * Keeps three queues of decks, bot moves and reel stops that a test has asked for, and hands each
 * out in the order it was added. When a queue is empty, decks and stops come from the caller's
 * random numbers, while a move comes back as none. One mutex guards all three queues, so one
 * thread can fill them while another takes from them.
 */
#include "standin/game/table/TableScript.h"

#include <algorithm>

#include "engine/basics/Text.h"

// Takes no lock of its own, so callers must already hold _mutex.
template <class T> static std::optional<T> TakeFirst(std::deque<T>& list)
{
    if (list.empty())
        return std::nullopt;
    T first = std::move(list.front());
    list.pop_front();
    return first;
}

void TableScript::Deal(std::string cards)
{
    const std::lock_guard lock(_mutex);
    _decks.push_back(std::move(cards));
}

void TableScript::BotDoes(GameAction action, uint64_t chips)
{
    const std::lock_guard lock(_mutex);
    _moves.push_back({ action, chips });
}

void TableScript::StopReels(std::array<int, 3> stops)
{
    const std::lock_guard lock(_mutex);
    _stops.push_back(stops);
}

std::array<int, 3> TableScript::NextStops(Random& random, int count)
{
    const std::lock_guard lock(_mutex);
    const auto any = [&] { return random.Range(0, count); };
    return TakeFirst(_stops).value_or(std::array { any(), any(), any() });
}

std::vector<std::string> TableScript::NextDeck(Random& random)
{
    const std::lock_guard lock(_mutex);
    std::vector<std::string> deck;
    const std::string wanted = TakeFirst(_decks).value_or("");
    for (const std::string_view card : SplitDroppingEmpty(wanted, " "))
        deck.emplace_back(card);
    // The cards named in the text stay in front in their order, and the search below skips them so
    // that none is added again.
    const size_t fixed = deck.size();
    for (const char rank : std::string_view("23456789TJQKA")) {
        for (const char suit : std::string_view("cdhs")) {
            const std::string card { rank, suit };
            if (std::find(deck.begin(), deck.begin() + std::ptrdiff_t(fixed), card)
                == deck.begin() + std::ptrdiff_t(fixed))
                deck.push_back(card);
        }
    }
    // Shuffles only what follows the named cards. With 4 of them, i runs from 52 down to 6 and
    // swaps place i - 1 with one from 4 up to i - 1; Range must leave out its upper end, or
    // deck[52] would be read.
    for (size_t i = deck.size(); i > fixed + 1; --i)
        std::swap(deck[i - 1], deck[size_t(random.Range(int(fixed), int(i)))]);
    return deck;
}

std::optional<Bot::Move> TableScript::NextMove()
{
    const std::lock_guard lock(_mutex);
    return TakeFirst(_moves);
}

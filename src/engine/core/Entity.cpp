#include "engine/core/Entity.h"

#include <stdexcept>
#include <vector>

namespace {
// Slot 0 belongs to nobody: an unset reference points there with the number 0.
uint32_t s_nobody[] = { 1 };

struct Slots {
    std::vector<uint32_t> Numbers { 1 };
    std::vector<uint32_t> Free;
};

// Never destroyed: single instances outlive main.
Slots* s_slots = nullptr;

[[gnu::noinline]] void MakeSlots() { s_slots = new Slots; }

Slots& AllSlots()
{
    if (!s_slots) [[unlikely]]
        MakeSlots();
    return *s_slots;
}
} // namespace

uint32_t* Entity::s_numbers = s_nobody;

static Life TakeLife(uint32_t*& numbers)
{
    Slots& slots = AllSlots();
    uint32_t slot;
    if (slots.Free.empty()) {
        slot = uint32_t(slots.Numbers.size());
        slots.Numbers.push_back(1);
        numbers = slots.Numbers.data();
    } else {
        slot = slots.Free.back();
        slots.Free.pop_back();
    }
    return { slot, slots.Numbers[slot] };
}

Entity::Entity()
    : _life(TakeLife(s_numbers))
{
}

Entity::~Entity()
{
    Slots& slots = AllSlots();
    // A slot whose numbers are used up is never given again.
    if (++slots.Numbers[_life.Slot] != 0)
        slots.Free.push_back(_life.Slot);
}

void ThrowEmptyReference()
{
    throw std::logic_error("a reference to something that is gone or was never set was used");
}

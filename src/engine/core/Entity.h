#pragma once
#include <compare>
#include <cstdint>
#include <functional>
#include <type_traits>

// Tells whether something still lives: its slot holds its number until it is destroyed.
struct Life {
    uint32_t Slot = 0;
    uint32_t Number = 0;
    auto operator<=>(const Life&) const = default;
};

// What references can point to: objects, components, started routines, assets. Main thread only.
class Entity {
public:
    Entity(const Entity&) = delete;
    Entity& operator=(const Entity&) = delete;
    virtual ~Entity();

    Life GetLife() const { return _life; }
    static bool IsAlive(Life life) { return s_numbers[life.Slot] == life.Number; }

    // A number of its own among all that live.
    int InstanceId() const { return int(_life.Slot); }

protected:
    Entity();

private:
    static uint32_t* s_numbers;
    const Life _life;
};

[[noreturn]] void ThrowEmptyReference();

// Points to something that may be destroyed meanwhile, and then reads as none. Testing is always safe; using an
// empty one throws. Two references are equal when they were made for the same thing, also after its death.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) { }
    Ref(T* thing)
        : _thing(thing)
    {
        if (thing)
            _life = LifeOf(thing);
    }
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other)
        : _thing(other.Get())
        , _life(other.GetLife())
    {
    }

    explicit operator bool() const { return Entity::IsAlive(_life); }
    T* Get() const { return Entity::IsAlive(_life) ? _thing : nullptr; }
    T* operator->() const
    {
        if (!Entity::IsAlive(_life)) [[unlikely]]
            ThrowEmptyReference();
        return _thing;
    }
    T& operator*() const { return *operator->(); }

    Life GetLife() const { return _life; }
    template <class U> bool operator==(const Ref<U>& other) const { return _life == other.GetLife(); }
    bool operator==(std::nullptr_t) const { return !*this; }
    auto operator<=>(const Ref& other) const { return _life <=> other._life; }

private:
    static Life LifeOf(T* thing)
    {
        if constexpr (std::is_base_of_v<Entity, T>)
            return thing->GetLife();
        else
            return dynamic_cast<const Entity&>(*thing).GetLife();
    }

    T* _thing = nullptr;
    Life _life;
};

template <class T> struct std::hash<Ref<T>> {
    size_t operator()(const Ref<T>& ref) const noexcept
    {
        return std::hash<uint64_t>()(uint64_t(ref.GetLife().Slot) << 32 | ref.GetLife().Number);
    }
};

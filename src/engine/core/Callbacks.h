#pragma once
#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/core/Entity.h"

class Component;
class Routine;
void ReportCurrentException();
void StartRoutineOn(Component& owner, Routine routine);

// Something to call: a method of a target, or any function. One that belongs to an entity is skipped once the
// entity is destroyed. Made from a target and a method, or from a plain function, it can be found again for removal.
template <class... Args> class Delegate {
public:
    Delegate() = default;

    template <class C, class R, class B, class... P>
    requires std::is_base_of_v<B, C> Delegate(C* target, R (B::*method)(P...))
        : _identity(IdentityOf(static_cast<void*>(target), method))
        , _call([target, method](const Args&... args) { CallMethod(target, method, args...); })
    {
        if constexpr (std::is_base_of_v<Entity, C>)
            Bind(target->GetLife());
    }

    // A function of its own life, or one that belongs to an entity.
    template <class F>
    requires std::is_invocable_v<F&, const Args&...> &&(!std::is_same_v<std::remove_cvref_t<F>, Delegate>)Delegate(
        F function)
        : _call(std::move(function))
    {
        if constexpr (std::is_pointer_v<F>)
            _identity = IdentityOf(nullptr, function);
    }
    template <class C, class F>
    requires std::is_base_of_v<Entity, C> && std::is_invocable_v<F&, const Args&...> Delegate(C* owner, F function)
        : _call(std::move(function))
    {
        Bind(owner->GetLife());
    }

    explicit operator bool() const { return _call && IsTargetAlive(); }
    bool IsTargetAlive() const { return !_bound || Entity::IsAlive(_owner); }
    void operator()(const Args&... args) const
    {
        if (*this)
            _call(args...);
    }
    // Functions without a name are equal to nothing.
    bool operator==(const Delegate& other) const
    {
        return _identity != Identity {} && _identity == other._identity && _owner == other._owner;
    }

private:
    using Identity = std::array<char, 3 * sizeof(void*)>;
    template <class M> static Identity IdentityOf(void* target, M method)
    {
        static_assert(sizeof target + sizeof method <= sizeof(Identity));
        Identity identity {};
        std::memcpy(identity.data(), &target, sizeof target);
        std::memcpy(identity.data() + sizeof target, &method, sizeof method);
        return identity;
    }

    // A method may take fewer values than the event gives. A stepwise one is started on its component.
    template <class C, class R, class B, class... P>
    static void CallMethod(C* target, R (B::*method)(P...), const Args&... args)
    {
        if constexpr (sizeof...(P) == 0 && sizeof...(Args) > 0)
            Finish(target, [&]() -> R { return (target->*method)(); });
        else
            Finish(target, [&]() -> R { return (target->*method)(args...); });
    }
    template <class C, class F> static void Finish(C* target, F&& call)
    {
        if constexpr (std::is_same_v<std::invoke_result_t<F>, Routine>)
            StartRoutineOn(*target, call());
        else
            call();
    }

    void Bind(Life owner)
    {
        _owner = owner;
        _bound = true;
    }

    Identity _identity {};
    Life _owner;
    bool _bound = false;
    std::function<void(const Args&...)> _call;
};

using Callback = Delegate<>;

// A list of subscribers, called in the order of adding. They may add, remove, destroy or raise anything meanwhile:
// who is added is called from the next raise on, who is removed is not called any more. One that throws is reported,
// and the others still run.
template <class... Args> class Event {
public:
    Event() = default;
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;
    ~Event()
    {
        if (_gone)
            *_gone = true;
    }

    void Add(Delegate<Args...> subscriber) { _entries.push_back(std::make_unique<Entry>(std::move(subscriber))); }
    template <class T, class M> void Add(T* target, M method) { Add(Delegate<Args...>(target, method)); }
    // Called after all the others.
    void AddLast(Delegate<Args...> subscriber)
    {
        Add(std::move(subscriber));
        _entries.back()->Last = true;
    }
    template <class T, class M> void AddLast(T* target, M method) { AddLast(Delegate<Args...>(target, method)); }

    void Remove(const Delegate<Args...>& subscriber)
    {
        for (size_t i = 0; i < _entries.size(); ++i) {
            if (!_entries[i]->Removed && _entries[i]->Call == subscriber) {
                _entries[i]->Removed = true;
                break;
            }
        }
        Tidy();
    }
    template <class T, class M> void Remove(T* target, M method) { Remove(Delegate<Args...>(target, method)); }

    bool Has(const Delegate<Args...>& subscriber) const
    {
        for (const auto& entry : _entries) {
            if (!entry->Removed && entry->Call == subscriber)
                return true;
        }
        return false;
    }
    template <class T, class M> bool Has(T* target, M method) const { return Has(Delegate<Args...>(target, method)); }
    bool IsEmpty() const { return _entries.empty(); }

    void Clear()
    {
        for (auto& entry : _entries)
            entry->Removed = true;
        Tidy();
    }

    void Raise(const Args&... args)
    {
        if (_entries.empty())
            return;
        bool gone = false;
        bool* const outer = std::exchange(_gone, &gone);
        const size_t count = _entries.size();
        for (const bool last : { false, true }) {
            for (size_t i = 0; i < count && !gone; ++i) {
                Entry& entry = *_entries[i];
                if (entry.Removed || entry.Last != last)
                    continue;
                try {
                    entry.Call(args...);
                } catch (...) {
                    ReportCurrentException();
                }
            }
        }
        if (gone) {
            if (outer)
                *outer = true;
            return;
        }
        _gone = outer;
        Tidy();
    }
    void operator()(const Args&... args) { Raise(args...); }

private:
    struct Entry {
        explicit Entry(Delegate<Args...> call)
            : Call(std::move(call))
        {
        }
        Delegate<Args...> Call;
        bool Last = false;
        bool Removed = false;
    };

    // While the event is raised, entries keep their places.
    void Tidy()
    {
        if (!_gone)
            std::erase_if(_entries, [](auto& entry) { return entry->Removed || !entry->Call.IsTargetAlive(); });
    }

    std::vector<std::unique_ptr<Entry>> _entries;
    bool* _gone = nullptr; // set while raised: a place on the raising stack
};

// The callbacks for an end or a widget's event. Running sets the list aside and puts an empty one in its place;
// afterwards its entries follow those that were added meanwhile.
class CallbackList {
public:
    CallbackList() = default;
    CallbackList(const CallbackList&) = delete;
    CallbackList& operator=(const CallbackList&) = delete;
    ~CallbackList();

    void Add(Callback callback);
    template <class T, class M> void Add(T* target, M method) { Add(Callback(target, method)); }
    // Clearing and replacing also act on the list that is being run.
    void Set(Callback callback);
    template <class T, class M> void Set(T* target, M method) { Set(Callback(target, method)); }
    void Clear();
    bool IsEmpty() const { return _entries.empty(); }

    void Run();

private:
    struct Entry {
        Callback Call;
        bool Removed = false;
    };
    struct Running; // a list being run, on the running stack

    std::vector<std::unique_ptr<Entry>> _entries;
    Running* _running = nullptr;
};

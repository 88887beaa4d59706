#include "engine/core/Callbacks.h"

#include "engine/basics/Log.h"

void ReportCurrentException() { EngineLog::Report(std::current_exception()); }

struct CallbackList::Running {
    std::vector<std::unique_ptr<Entry>> Entries;
    Running* Outer;
    bool Gone = false;
};

CallbackList::~CallbackList()
{
    for (Running* running = _running; running; running = running->Outer)
        running->Gone = true;
}

void CallbackList::Add(Callback callback, bool once)
{
    _entries.push_back(std::make_unique<Entry>(Entry { std::move(callback), once }));
}

void CallbackList::Remove(const Callback& callback)
{
    const auto isIt = [&](auto& entry) { return !entry->Removed && entry->Call == callback; };
    if (const auto entry = std::find_if(_entries.begin(), _entries.end(), isIt); entry != _entries.end()) {
        _entries.erase(entry);
        return;
    }
    for (Running* running = _running; running; running = running->Outer) {
        const auto entry = std::find_if(running->Entries.begin(), running->Entries.end(), isIt);
        if (entry != running->Entries.end()) {
            (*entry)->Removed = true;
            return;
        }
    }
}

void CallbackList::Set(Callback callback)
{
    Clear();
    Add(std::move(callback));
}

void CallbackList::Clear()
{
    _entries.clear();
    for (Running* running = _running; running; running = running->Outer) {
        for (auto& entry : running->Entries)
            entry->Removed = true;
    }
}

bool CallbackList::Has(const Callback& callback) const
{
    const auto isIt = [&](auto& entry) { return !entry->Removed && entry->Call == callback; };
    if (std::any_of(_entries.begin(), _entries.end(), isIt))
        return true;
    for (Running* running = _running; running; running = running->Outer) {
        if (std::any_of(running->Entries.begin(), running->Entries.end(), isIt))
            return true;
    }
    return false;
}

void CallbackList::Run()
{
    if (_entries.empty())
        return;
    Running running { std::exchange(_entries, {}), _running };
    _running = &running;
    for (size_t i = 0; i < running.Entries.size() && !running.Gone; ++i) {
        Entry& entry = *running.Entries[i];
        if (entry.Removed)
            continue;
        if (entry.Once)
            entry.Removed = true;
        try {
            entry.Call();
        } catch (...) {
            ReportCurrentException();
        }
    }
    if (running.Gone)
        return;
    _running = running.Outer;
    for (auto& entry : running.Entries) {
        if (!entry->Removed && entry->Call.IsTargetAlive())
            _entries.push_back(std::move(entry));
    }
}

/*
 * Runs callbacks that may change or destroy the very list they are in. Run moves the entries to
 * its own stack and links that record to any outer run, so Clear and the destructor reach each run
 * in progress.
 */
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

void CallbackList::Add(Callback callback)
{
    _entries.push_back(std::make_unique<Entry>(Entry { std::move(callback) }));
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
        // Marked, not erased: Run still walks these entries, and one of them may be the callback
        // that is clearing.
        for (auto& entry : running->Entries)
            entry->Removed = true;
    }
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
        try {
            entry.Call();
        } catch (...) {
            ReportCurrentException();
        }
    }
    // The list was destroyed by a callback, so its members can't be touched any more.
    if (running.Gone)
        return;
    _running = running.Outer;
    for (auto& entry : running.Entries) {
        if (!entry->Removed && entry->Call.IsTargetAlive())
            _entries.push_back(std::move(entry));
    }
}

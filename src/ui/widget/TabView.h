#pragma once
#include <functional>
#include <map>

#include "engine/core/Component.h"
#include "engine/core/Maths.h"

class TweenPosition;

// Shows one page out of several, each under a number that its owner chooses. A page may have to be loaded first. Of a
// tab's two looks, its children "current" and "rest", one is shown.
//
//   _tabs->Init(loadPage, bar, barPosition);
//   _tabs->AddTab(int(ItemGroup::Chip), chipTab, chipPage);
//   _tabs->ChangeTab(int(ItemGroup::Chip), [this](int id) { return LoadItems(id); }, true);
class TabView : public Component {
public:
    static void Describe(ComponentInfo&) { }
    static constexpr int INVALID_ID = INT32_MAX;

    void Init(SceneObject* loadPage, SceneObject* currentBar = nullptr, Vector3 startPosition = {});
    void SetLoadPage(SceneObject* loadPage); // shown while a page loads
    void SetCurrentBar(SceneObject* bar, Vector3 startPosition); // slides below the current tab
    void AddTab(int id, SceneObject* tab, SceneObject* page);

    SceneObject* GetTab(int id) const { return Find(_tabs, id); }
    SceneObject* GetTabPage(int id) const { return Find(_tabPages, id); }
    int GetTabID(const SceneObject* tab) const;
    int currentTabID() const { return _currentTabID; }
    // One of a tab's two looks, if it has them. A missing tab is ignored.
    static void ShowLook(const SceneObject* tab, bool isCurrent);

    // The loader runs each time that its page is shown.
    using Loader = std::function<Routine(int id)>;
    void ChangeTab(int id, Loader loader, bool animateBar);
    void ReloadCurrentPage(Loader loader, bool animateBar);
    // A page with a loader is there: the one before, the one now.
    Event<int, int> onChanged;

    void ResetLoadingProcess() { _currentLoadingID.clear(); }
    // Puts the bar there at once.
    void ResetCurrentBarPos(int id);

private:
    using Objects = std::map<int, Ref<SceneObject>>;
    static SceneObject* Find(const Objects& objects, int id);
    void OnDisabled() override;
    Routine LoadPage(int id, Loader loader, bool animateBar);
    void ShowOnly(int id);
    void ShowCurrentTab() const;
    Vector3 BarPlace(int id) const;
    void MoveBar(int id, bool animate);
    uint16_t BeginLoading(int id);
    void EndLoading(int id, uint16_t loadingID);

    int _currentTabID = INVALID_ID;
    Objects _tabs, _tabPages;
    Ref<SceneObject> _loadPage;
    std::map<int, uint16_t> _currentLoadingID; // the first load that each tab waits for
    static uint16_t _nextLoadingID;
    Ref<SceneObject> _currentBar;
    Ref<TweenPosition> _currentBarMoveEffect;
};

#pragma once
#include <functional>
#include <map>
#include <vector>

#include "engine/core/Component.h"

class TweenPosition;

// Shows one page out of several, by the tabs' order. Each page is loaded when its tab is first chosen, and kept; the
// owner's routine then shows the change. A newer change stops the older one. Of a tab's two looks, its children
// "current" and "rest", one is shown.
class TabViewVer2 : public Component {
public:
    static void Describe(ComponentInfo& info);

    int currentTabIndex = -1;
    Ref<SceneObject> currentBar; // slides to the current tab
    std::vector<Ref<SceneObject>> tabs;

    using PageLoaded = std::function<void(SceneObject* page)>;
    std::function<Routine(int index, PageLoaded onLoaded)> onLoadTabPage;
    std::function<Routine(int previous, int index)> onChangeTab;

    void SetTabs(std::vector<Ref<SceneObject>> newTabs) { tabs = std::move(newTabs); }
    // In the place of both callbacks, for pages that are there already: the current one is active, the others aren't.
    using PageShown = std::function<void(SceneObject& page)>;
    void SetPages(std::vector<SceneObject*> pages, PageShown onShown);
    SceneObject* CurrentPage() const; // none before the first change, or while it loads
    int GetTabIndex(const SceneObject* tab) const; // -1 when it is none of them

    // The owner asks for the first tab, too.
    void ChangeTab(int index, bool animateBar);
    // Shows the current one again.
    void RefreshTab();

private:
    void OnStarted() override;
    bool IsTab(int index) const { return index >= 0 && index < int(tabs.size()); }
    void BeginChange(int index, bool animateBar, bool forceReload);
    Routine Change(int previous, int index);
    Routine ShowPage(int index);
    void ShowCurrentTab() const;
    void PrepareBar();
    void BeginCurrentBar(int from, int to, bool animate);

    std::map<int, Ref<SceneObject>> _tabPages;
    PageShown _onPageShown;
    Ref<TweenPosition> _currentBarMoveEffect;
    RoutineHandle _change;
    bool _isLoadingPage = false; // the first half of a change
};

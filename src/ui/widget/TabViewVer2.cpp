#include "ui/widget/TabViewVer2.h"

#include "base/log/LogWriter.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Rect.h"
#include "engine/view/Tweens.h"
#include "ui/widget/TabView.h"

void TabViewVer2::Describe(ComponentInfo& info)
{
    info.Field("currentTabIndex", &TabViewVer2::currentTabIndex);
    info.Field("currentBar", &TabViewVer2::currentBar);
    info.Field("tab", &TabViewVer2::tabs);
}

void TabViewVer2::OnStarted()
{
    PrepareBar();
    if (!IsTab(currentTabIndex))
        ChangeTab(currentTabIndex, false);
}

void TabViewVer2::SetPages(std::vector<SceneObject*> pages, PageShown onShown)
{
    for (int i = 0; i < int(pages.size()); ++i) {
        _tabPages[i] = pages[size_t(i)];
        _tabPages[i]->SetActive(i == currentTabIndex);
    }
    _onPageShown = std::move(onShown);
    onChangeTab = [this](int, int index) { return ShowPage(index); };
}

Routine TabViewVer2::ShowPage(int index)
{
    for (const auto& [one, page] : _tabPages)
        page->SetActive(one == index);
    _onPageShown(*_tabPages[index]);
    co_return;
}

SceneObject* TabViewVer2::CurrentPage() const
{
    const auto page = _tabPages.find(currentTabIndex);
    return page == _tabPages.end() ? nullptr : page->second.Get();
}

int TabViewVer2::GetTabIndex(const SceneObject* tab) const
{
    const auto found = std::find_if(tabs.begin(), tabs.end(), [tab](const auto& one) { return one.Get() == tab; });
    return tab && found != tabs.end() ? int(found - tabs.begin()) : -1;
}

void TabViewVer2::ChangeTab(int index, bool animateBar)
{
    if (!IsTab(index))
        LogWriter::WriteDebugAll("[TabView] Given tab index is invalid. id: {}", index);
    else if (!onChangeTab)
        LogWriter::WriteDebugAll("[TabView] onChangeTap is not initialized");
    else
        BeginChange(index, animateBar, false);
}

void TabViewVer2::RefreshTab()
{
    if (!IsTab(currentTabIndex))
        LogWriter::WriteDebugAll("[TabView] current tab index is invalid. id: {}", currentTabIndex);
    else if (!onChangeTab)
        LogWriter::WriteDebugAll("[TabView] onChangeTap is not initialized");
    else
        BeginChange(currentTabIndex, false, true);
}

void TabViewVer2::BeginChange(int index, bool animateBar, bool forceReload)
{
    if (_currentBarMoveEffect)
        _currentBarMoveEffect->SetEnabled(false);
    if (_change) {
        if (index == currentTabIndex && (_isLoadingPage || !forceReload))
            return;
        StopRoutine(_change);
    }
    const int previous = std::exchange(currentTabIndex, index);
    ShowCurrentTab();
    BeginCurrentBar(previous, index, animateBar);
    _change = StartRoutine(Change(previous, index));
}

Routine TabViewVer2::Change(int previous, int index)
{
    if (!_tabPages[index] && onLoadTabPage) {
        _isLoadingPage = true;
        co_await onLoadTabPage(index, [this, index](SceneObject* page) {
            if (!_tabPages[index])
                _tabPages[index] = page;
        });
    }
    _isLoadingPage = false;
    if (_tabPages[index])
        co_await onChangeTab(previous, index);
}

void TabViewVer2::ShowCurrentTab() const
{
    for (int i = 0; i < int(tabs.size()); ++i)
        TabView::ShowLook(tabs[size_t(i)].Get(), i == currentTabIndex);
}

void TabViewVer2::PrepareBar()
{
    if (!currentBar || _currentBarMoveEffect)
        return;
    _currentBarMoveEffect = &currentBar->GetOrAddComponent<TweenPosition>();
    _currentBarMoveEffect->SetEnabled(false);
}

// Its own widget tells better than what lies in it: a label may reach far beyond its text.
static Vector3 MiddleOf(const SceneObject& object)
{
    const Rect* const rect = Rect::Of(object);
    return rect ? (rect->WorldCorners()[0] + rect->WorldCorners()[2]) * 0.5f : WidgetBounds(object).Centre();
}

void TabViewVer2::BeginCurrentBar(int from, int to, bool animate)
{
    PrepareBar();
    if (!_currentBarMoveEffect || !IsTab(to) || from >= int(tabs.size()) || !tabs[size_t(to)])
        return;
    const Vector3 way = MiddleOf(*tabs[size_t(to)]) - MiddleOf(*currentBar);
    TweenPosition& tween = *_currentBarMoveEffect;
    if (from < 0 || !animate) {
        currentBar->SetPosition(currentBar->Position() + way);
        return;
    }
    const SceneObject* parent = currentBar->Parent();
    tween.From = currentBar->LocalPosition();
    tween.To = tween.From + (parent ? parent->World().Inverse().Direction(way) : way);
    tween.Rewind();
    tween.PlayForward();
}

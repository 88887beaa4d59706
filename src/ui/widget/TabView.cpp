#include "ui/widget/TabView.h"

#include "base/log/LogWriter.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Tweens.h"

uint16_t TabView::_nextLoadingID = 0;

void TabView::Init(SceneObject* loadPage, SceneObject* currentBar, Vector3 startPosition)
{
    _currentTabID = INVALID_ID;
    _tabs.clear();
    _tabPages.clear();
    _currentLoadingID.clear();
    _currentBar = nullptr;
    _currentBarMoveEffect = nullptr;
    SetLoadPage(loadPage);
    SetCurrentBar(currentBar, startPosition);
}

void TabView::SetLoadPage(SceneObject* loadPage)
{
    _loadPage = loadPage;
    if (loadPage)
        loadPage->SetActive(false);
}

void TabView::SetCurrentBar(SceneObject* bar, Vector3 startPosition)
{
    if (!bar)
        return;
    _currentBar = bar;
    bar->SetLocalPosition(startPosition);
    _currentBarMoveEffect = bar->GetComponent<TweenPosition>();
}

void TabView::AddTab(int id, SceneObject* tab, SceneObject* page)
{
    if (tab)
        _tabs.emplace(id, tab);
    if (page && _tabPages.emplace(id, page).second)
        page->SetActive(false);
}

SceneObject* TabView::Find(const Objects& objects, int id)
{
    const auto found = objects.find(id);
    return found != objects.end() ? found->second.Get() : nullptr;
}

int TabView::GetTabID(const SceneObject* tab) const
{
    for (const auto& [id, one] : _tabs) {
        if (tab && one.Get() == tab)
            return id;
    }
    return INVALID_ID;
}

void TabView::ChangeTab(int id, Loader loader, bool animateBar)
{
    if (id == INVALID_ID)
        return;
    if (!Object().IsActiveInScene()) {
        _currentTabID = id;
        ShowOnly(id);
        ShowCurrentTab();
    } else if (!GetTab(id) || !GetTabPage(id)) {
        LogWriter::WriteDebugAll("[Game] Invalid tab id: {}", id);
    } else if (id != _currentTabID) {
        StartRoutine(LoadPage(id, std::move(loader), animateBar));
    }
}

void TabView::ReloadCurrentPage(Loader loader, bool animateBar)
{
    StartRoutine(LoadPage(_currentTabID, std::move(loader), animateBar));
}

void TabView::ShowOnly(int id)
{
    SceneObject* const shown = GetTabPage(id);
    if (!shown)
        return;
    for (const auto& [other, page] : _tabPages) {
        if (other != id && page)
            page->SetActive(false);
    }
    shown->SetActive(true);
}

void TabView::ShowLook(const SceneObject* tab, bool isCurrent)
{
    for (const auto& [look, isShown] : { std::pair("current", isCurrent), { "rest", !isCurrent } }) {
        if (SceneObject* const part = tab ? tab->Find(look) : nullptr)
            part->SetActive(isShown);
    }
}

void TabView::ShowCurrentTab() const
{
    for (const auto& [id, tab] : _tabs)
        ShowLook(tab.Get(), id == _currentTabID);
}

Routine TabView::LoadPage(int id, Loader loader, bool animateBar)
{
    const int previous = std::exchange(_currentTabID, id);
    if (!GetTabPage(id)) {
        LogWriter::WriteDebugAll("[Game] Invalid tab id: {}", id);
        co_return;
    }
    MoveBar(id, animateBar);
    ShowCurrentTab();
    if (!loader) {
        ShowOnly(id);
        co_return;
    }
    const std::optional<uint16_t> loading = _loadPage ? std::optional(BeginLoading(id)) : std::nullopt;
    ShowOnly(id);
    co_await loader(id);
    onChanged(previous, id);
    if (loading)
        EndLoading(id, *loading);
}

uint16_t TabView::BeginLoading(int id)
{
    _loadPage->SetActive(true);
    _currentLoadingID.emplace(id, _nextLoadingID);
    return _nextLoadingID++;
}

void TabView::EndLoading(int id, uint16_t loadingID)
{
    const auto found = _currentLoadingID.find(id);
    if (found == _currentLoadingID.end() || found->second != loadingID)
        return;
    _currentLoadingID.erase(found);
    if (_loadPage)
        _loadPage->SetActive(false);
}

// Under the tab, at the bar's own height.
Vector3 TabView::BarPlace(int id) const
{
    const Vector3 place = _currentBar->LocalPosition();
    const SceneObject* tab = GetTab(id);
    return { tab ? tab->LocalPosition().X : place.X, place.Y, place.Z };
}

void TabView::MoveBar(int id, bool animate)
{
    if (!_currentBar || !_currentBarMoveEffect)
        return;
    TweenPosition& tween = *_currentBarMoveEffect;
    const Vector3 place = BarPlace(id);
    if (!animate) {
        tween.SetEnabled(false);
        _currentBar->SetLocalPosition(place);
        return;
    }
    tween.From = _currentBar->LocalPosition();
    tween.To = place;
    tween.Rewind();
    tween.PlayForward();
}

void TabView::ResetCurrentBarPos(int id)
{
    if (!_currentBar || !_currentBarMoveEffect)
        return;
    TweenPosition& tween = *_currentBarMoveEffect;
    tween.From = tween.To = BarPlace(id);
    tween.Rewind();
    tween.SetEnabled(false);
}

void TabView::OnDisabled()
{
    if (!_currentBarMoveEffect || !_currentBarMoveEffect->IsEnabled())
        return;
    _currentBarMoveEffect->SetToEnd();
    _currentBarMoveEffect->SetEnabled(false);
}

/*
 * Edits one range on a square grid of hands, by taps, by drags or by a slider that checks the
 * strongest ones. The grid is built over several frames and then reused; after that, and at each
 * later opening, the ranges are requested and OnLoadHandRange checks the saved cells and allows
 * saving. The cells' own flags are the edited state, which OnSave collects for RangeGuide.
 * _rangeObjs finds a cell by its position and _rangeObjDict by its name, so the two are filled and
 * cleared together.
 */
#include "table/guide/RangeGuidePopup.h"

#include <algorithm>
#include <cmath>

#include "base/resource/ResourceLoader.h"
#include "data/GameScript.h"
#include "data/tables/GamePocketRankTableScript.h"
#include "engine/basics/Numbers.h"
#include "engine/core/Clock.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/Button.h"
#include "engine/view/Camera.h"
#include "engine/view/Input.h"
#include "engine/view/Panel.h"
#include "engine/view/ScrollArea.h"
#include "engine/view/ScrollSpring.h"
#include "engine/view/Slider.h"
#include "engine/view/Toggle.h"
#include "table/guide/RangeGuide.h"
#include "ui/UIManager.h"

// Highest rank first. The index serves as row and as column, so this order decides both the layout
// and the names of the hands.
static constexpr std::string_view kRanks = "AKQJT98765432";
static constexpr int kSide = int(kRanks.size());

void RangeGuidePopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Field("pairSpriteName", &RangeGuidePopup::pairSpriteName);
    info.Field("suitedSpriteName", &RangeGuidePopup::suitedSpriteName);
    info.Field("offSuitedSpriteName", &RangeGuidePopup::offSuitedSpriteName);
    info.Field("selectedSpriteName", &RangeGuidePopup::selectedSpriteName);
    info.Field("pairColor", &RangeGuidePopup::pairColor);
    info.Field("suitedColor", &RangeGuidePopup::suitedColor);
    info.Field("offSuitedColor", &RangeGuidePopup::offSuitedColor);
    info.Field("selectedColor", &RangeGuidePopup::selectedColor);
    info.Field("rangeObjWidth", &RangeGuidePopup::rangeObjWidth);
    info.Field("rangeObjColliderWidth", &RangeGuidePopup::rangeObjColliderWidth);
    info.Field("moveStrength", &RangeGuidePopup::moveStrength);
    info.Field("tapThreshold", &RangeGuidePopup::tapThreshold);
    info.Handler("OnSave", &RangeGuidePopup::OnSave);
    info.Handler("OnClear", &RangeGuidePopup::OnClear);
    info.Handler("OnUp", &RangeGuidePopup::OnUp);
    info.Handler("OnDown", &RangeGuidePopup::OnDown);
    info.Handler("OnChangeRankRatioSlider", &RangeGuidePopup::OnChangeRankRatioSlider);
    info.Handler("OnSelectedOpponents", &RangeGuidePopup::OnSelectedOpponents);
}

void RangeGuidePopup::OnInit()
{
    _view = FindPart<ScrollArea>("grid/view");
    _gridLoading = FindPart("grid/loading");
    _gridCollider = FindPart<TouchBox>("grid");
    _startPos = FindPart("grid/view/startPos");
    _topRatioLabel = FindPart<Label>("topRatio");
    _rankRatioSlider = FindPart<Slider>("slider");
    _save = FindPart<Button>("save");
    UpdateRankRatioLabel(0);
    // X and Y are the centre of the clip region, Z and W its size. The touch box covers just this
    // visible part, so cells scrolled out of it can't be touched.
    const Vector4 region = _view->GetPanel().BaseClipRegion();
    _gridCollider->SetCentre(_view->Object().LocalPosition() + Vector3 { region.X, region.Y, 0 });
    _gridCollider->SetSize({ region.Z, region.W, 1 });
}

void RangeGuidePopup::OnOpen(const RangeGuidePopupData& data)
{
    _rangeType = data.Type;
    _gridLoading->SetActive(true);
    _view->Object().SetActive(false);
    _save->SetEnabled(false); // an empty grid would replace what the server has
    // Lets the next OnLoadHandRange fill the grid again.
    _isRangeShown = false;
    if (_inited) {
        // Must come before the request: ranges that are already loaded are passed on at once, and
        // clearing afterwards would wipe them.
        ClearGrid();
        UIManager::Instance()->rangeGuide->RequestToLoad();
    } else {
        StartRoutine(GenerateGrid());
    }
    FindPart<Toggle>("opponents/1")->SetValue(true);
    _selectedRankOpponents = 1;
    _view->StopSpring();
    _view->MoveTo({});
}

// --- the grid

// Suited hands stand above the diagonal of the pairs, the others below. A row a frame, so that the pop-up opens
// smoothly.
Routine RangeGuidePopup::GenerateGrid()
{
    for (RangeGuideObj* const cell : _rangeObjs) // the pop-up was closed before all were there
        cell->Object().Destroy();
    _rangeObjs.clear();
    _rangeObjDict.clear();
    for (int row = 0; row < kSide; ++row) {
        for (int column = 0; column < kSide; ++column)
            CreateGridObject(row, column);
        co_await NextFrame();
    }
    // Set before the request, because OnLoadHandRange ignores ranges until then, and they may
    // arrive within the call.
    _inited = true;
    UIManager::Instance()->rangeGuide->RequestToLoad();
}

void RangeGuidePopup::CreateGridObject(int row, int column)
{
    // The smaller index is the higher rank and comes first in the name. Row 0, column 1 gives
    // "AKs", row 1, column 0 gives "AKo", and row 1, column 1 gives "KK".
    const char high = kRanks[size_t(std::min(row, column))], low = kRanks[size_t(std::max(row, column))];
    std::string hand { high, low };
    if (row != column)
        hand += column > row ? 's' : 'o';

    const auto file = ResourceLoader::Instance()->Load<ObjectTemplate>("base/object/ui/popup/game", "range_guide_obj");
    SceneObject& object = file->Instantiate(_startPos.Get());
    object.SetName(hand);
    // Rows go downwards, hence the negative Y; CellUnderTouch reverses this.
    object.SetLocalPosition({ float(rangeObjWidth * column), float(-rangeObjWidth * row), 0 });
    auto* const cell = object.GetComponent<RangeGuideObj>();
    if (row == column)
        cell->Init(hand, { pairSpriteName, pairColor });
    else if (column > row)
        cell->Init(hand, { suitedSpriteName, suitedColor });
    else
        cell->Init(hand, { offSuitedSpriteName, offSuitedColor });
    // Cells are added row by row, so each stands at row * kSide + column, where CellUnderTouch
    // looks for it.
    _rangeObjs.push_back(cell);
    _rangeObjDict[hand] = cell;
}

RangeGuideObj* RangeGuidePopup::FindCell(const std::string& hand) const
{
    const auto found = _rangeObjDict.find(hand);
    if (found != _rangeObjDict.end())
        return found->second;
    // Names come from the server's range and from the rank table, so one may have no cell; callers
    // skip it.
    LogWriter::WriteErrorAll("[RangeGuide] Not found poker rank: {}", hand);
    return nullptr;
}

void RangeGuidePopup::OnLoadHandRange()
{
    if (!_inited)
        return; // asks again when the grid is there
    // An accepted save and a change of user data lead here too, but only the first call after
    // OnOpen with a finished grid may fill it.
    if (std::exchange(_isRangeShown, true))
        return; // what the player has changed since counts
    // Without a range for this type the grid stays unchecked, and saving is allowed all the same,
    // so that a first one can be made.
    if (const RangeGuide::Range* const range = UIManager::Instance()->rangeGuide->GetHandRangeList(_rangeType)) {
        for (const std::string& hand : *range) {
            if (RangeGuideObj* const cell = FindCell(hand))
                Check(*cell);
        }
    }
    ShowCheckedShare();
    _gridLoading->SetActive(false);
    _view->Object().SetActive(true);
    _save->SetEnabled(true);
}

void RangeGuidePopup::ClearGrid()
{
    // The slider's change can come back through OnChangeRankRatioSlider, so the cells and the
    // label are reset after it.
    _rankRatioSlider->SetValue(0);
    for (RangeGuideObj* const cell : _rangeObjs)
        cell->Uncheck();
    UpdateRankRatioLabel(0);
    // A finger still on the grid checks nothing more until it is pressed anew.
    _inDrag = false;
}

void RangeGuidePopup::OnClear()
{
    ClearGrid();
    UIManager::Instance()->PlayClickSFX();
}

void RangeGuidePopup::OnSave()
{
    RangeGuide::Range range;
    // The hands go out in grid order, row by row, not in the order in which they were checked.
    for (const RangeGuideObj* const cell : _rangeObjs) {
        if (cell->IsChecked())
            range.push_back(cell->caption());
    }
    UIManager::Instance()->rangeGuide->RequestToSave(_rangeType, std::move(range));
    UIManager::Instance()->PlayClickSFX();
}

// --- touches

void RangeGuidePopup::OnFrame()
{
    const Input& input = Input::Get();
    const bool isOnGrid = input.LastHit() == _gridCollider.Get();
    // Otherwise the drag would live on after a release elsewhere, and the next touch sliding in
    // from outside would check cells.
    if (input.IsReleased() && !isOnGrid)
        _inDrag = false;
    if (!_inited || rangeObjWidth == 0 || !isOnGrid)
        return;
    const bool isTap = input.HeldSeconds() < tapThreshold;
    if (input.IsPressed()) {
        _inDrag = true;
    } else if (!_inDrag) {
        // The touch began outside the grid, so it neither checks nor toggles.
        return;
    } else if (input.IsReleased()) {
        _inDrag = false;
        // A longer touch has checked its cells on the way; toggling at its end would uncheck the
        // last one.
        if (!isTap)
            return;
        if (RangeGuideObj* const cell = CellUnderTouch(rangeObjWidth)) {
            cell->IsChecked() ? cell->Uncheck() : Check(*cell);
            ShowCheckedShare();
        }
    } else if (!isTap) {
        // A drag only checks, never unchecks. With a collider width below rangeObjWidth there are
        // gaps between the cells, so a slanting drag can pass a corner without catching the
        // neighbours.
        RangeGuideObj* const cell = CellUnderTouch(rangeObjColliderWidth);
        if (cell && !cell->IsChecked()) {
            Check(*cell);
            ShowCheckedShare();
        }
    }
}

RangeGuideObj* RangeGuidePopup::CellUnderTouch(int side) const
{
    const Camera* const camera = Camera::ForLayer(Object().Layer());
    const auto point = camera ? _gridCollider->Meet(camera->RayThrough(Input::Get().Position())) : std::nullopt;
    if (!point)
        return nullptr;
    const Vector3 place = _startPos->ToLocal(*point);
    // Rounding finds the nearest cell centre, and x and y are the distances from it. With a width
    // of 50, the place (120, -60) gives column 2, row 1 and distances 20 and -10: a hit for side
    // 50, which allows 25, but not for side 30, which allows 15.
    const int column = int(std::lround(place.X / float(rangeObjWidth)));
    const int row = int(std::lround(-place.Y / float(rangeObjWidth)));
    const float x = place.X - float(column * rangeObjWidth), y = place.Y + float(row * rangeObjWidth);
    // Column and row are checked before the index is formed, as a column of -1 would otherwise
    // lead into the row above.
    const bool isOnCell = column >= 0 && column < kSide && row >= 0 && row < kSide
        && std::max(std::abs(x), std::abs(y)) <= float(side) / 2;
    return isOnCell ? _rangeObjs[size_t(row * kSide + column)] : nullptr;
}

// --- the strongest hands

const RangeGuidePopup::Ranking* RangeGuidePopup::PocketRankTable()
{
    return GameScript::contents.gamePocketRankTable->TryGetRankTable(_selectedRankOpponents);
}

void RangeGuidePopup::UpdateRankRatioLabel(float ratio) { _topRatioLabel->SetText(RangeGuide::TopShare(ratio)); }

void RangeGuidePopup::ShowCheckedShare()
{
    // Each cell counts the same, whatever its kind: 13 checked cells out of 169 give about 0.077.
    const auto checked = std::ranges::count_if(_rangeObjs, &RangeGuideObj::IsChecked);
    UpdateRankRatioLabel(float(checked) / float(_rangeObjs.size()));
}

// It moves in steps of half a percent; a change comes here again with the value of the step below.
void RangeGuidePopup::OnChangeRankRatioSlider()
{
    const Ranking* const ranking = PocketRankTable();
    if (!_inited || !ranking || ranking->empty())
        return;
    const float share = _rankRatioSlider->Value();
    // Rounded, because a float can lie just beside its step. 0.123 gives 123, so the slider is set
    // back to 0.12, and the call which that brings does the work.
    const int thousandths = int(std::nearbyint(share * 1000));
    if (thousandths % 5 != 0)
        return _rankRatioSlider->SetValue(float(thousandths - thousandths % 5) / 1000);
    UpdateRankRatioLabel(share);
    CheckRanks(*ranking, share);
}

void RangeGuidePopup::CheckRanks(const Ranking& ranking, float share)
{
    // With 169 hands a share of 0.5 gives 168 * 0.5 = 84, so indices 0 to 84 are checked. A share
    // of 0 needs -1, or the first hand would stay checked. Cells outside the share are unchecked,
    // including those the player chose by hand.
    const int last = share == 0 ? -1 : int(float(ranking.size() - 1) * std::min(share, 1.0f));
    for (int i = 0; i < int(ranking.size()); ++i) {
        if (RangeGuideObj* const cell = FindCell(ranking[size_t(i)]))
            i <= last ? Check(*cell) : cell->Uncheck();
    }
}

void RangeGuidePopup::OnSelectedOpponents(Ref<SceneObject> toggle)
{
    const Toggle* const chosen = toggle->GetComponent<Toggle>();
    // A toggle that goes off can report here too; only the one that is on sets the number.
    if (!chosen || !chosen->Value())
        return;
    const int opponents = ParseNumber<int>(toggle->Name()).value_or(0);
    if (opponents != 1 && opponents != 4 && opponents != 8) {
        LogWriter::WriteErrorAll("[RangeGuide] Check the toggle's name: it must be 1, 4 or 8, not {}", toggle->Name());
        return;
    }
    _selectedRankOpponents = opponents;
    // At 0 the slider would uncheck everything, so a choice made by hand is left as it is.
    if (_rankRatioSlider->Value() != 0)
        OnChangeRankRatioSlider();
}

// --- scrolling by one row

void RangeGuidePopup::OnUp()
{
    const Vector4 region = _view->GetPanel().FinalClipRegion();
    // Half the height above the centre is the visible upper edge; the panel moves only if content
    // reaches beyond it.
    if (_view->ContentBounds().Max.Y > region.Y + region.W / 2)
        MovePanelWithAnimation(false);
}

void RangeGuidePopup::OnDown()
{
    const Vector4 region = _view->GetPanel().FinalClipRegion();
    if (_view->ContentBounds().Min.Y < region.Y - region.W / 2)
        MovePanelWithAnimation(true);
}

// Presses during a glide add up.
void RangeGuidePopup::MovePanelWithAnimation(bool up)
{
    const Vector3 place = _view->Object().LocalPosition();
    const bool isGliding = _lastSpringPanel && _lastSpringPanel->IsRunning();
    // During a glide the step is added to its target instead of the present place, which lies
    // somewhere between two rows.
    const Vector3 target =
        (isGliding ? _lastSpringPanel->Target() : place) + Vector3 { 0, float(up ? rangeObjWidth : -rangeObjWidth), 0 };
    const Panel& panel = _view->GetPanel();
    const Vector4 region = panel.BaseClipRegion();
    // The middle of the visible region after the move, in the content's coordinates. Clipping
    // shifts against the panel, so a target 50 higher puts it 50 lower.
    const float centre = panel.ClipOffset().Y + place.Y - target.Y + region.Y;
    const Box content = _view->ContentBounds();
    // The empty strip that would show beyond the content's end; it is negative while content is
    // still hidden there. With rows of 50 a strip of 30 is accepted, so that the last row can come
    // fully into view, but at 50 the move isn't begun.
    const float gap = up ? content.Min.Y - (centre - region.W / 2) : centre + region.W / 2 - content.Max.Y;
    if (gap < float(rangeObjWidth))
        _lastSpringPanel = &ScrollSpring::Begin(*_view, target, moveStrength);
}

/*
 * Keeps the strip of items in order and decides which one the camera faces. Add sorts the strip
 * and keeps the item in view where the player sees it; Remove only reserves, and
 * OnTableCameraMoved takes the reserved items out once the camera rests. Each accepted move sets
 * the current index at its start, so during a move the index already means the goal. That method
 * is also the camera's end callback, and the one place where items are erased singly. Init has to
 * run before the other calls that touch the camera.
 */
#include "table/space/GameSpaceManager.h"

#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "engine/sound/SoundListener.h"
#include "engine/sound/SoundManager.h"
#include "engine/view/Camera.h"
#include "engine/view/Input.h"
#include "engine/view/TouchMute.h"
#include "table/space/GameSpaceCamera.h"

float GameSpaceManager::GetSpacePosX(int index)
{
    GlobalDataTableScript& settings = *GameScript::globalData;
    // With a width of 1000 and a gap of 100, index 2 lies at 2200.
    return float(index) * (settings.GetFloat("TABLE_SPACE_WIDTH") + settings.GetFloat("TABLE_SPACE_GAP"));
}

void GameSpaceManager::Init(InitDesc desc)
{
    _spaceItems.clear();
    _reserveRemoveList.clear();
    _moveInWatchThreshold = desc.moveInWatchThreshold;
    _currentIndex = 0;
    _isMovingCamera = false;

    SceneObject& camera = *App::Get().FindObject("/holdemgame/game/gameSpaceCamera");
    _spaceCamera = &camera.GetOrAddComponent<GameSpaceCamera>();
    // This also puts the camera at index 0, in step with _currentIndex above.
    _spaceCamera->Init(GameScript::globalData->GetFloat("TABLE_CAMERA_MOVE_SEC"), [this] { OnTableCameraMoved(); });
    camera.GetOrAddComponent<SoundListener>();
}

void GameSpaceManager::Clear()
{
    _spaceItems.clear();
    _reserveRemoveList.clear();
    // A move that still runs is only turned towards 0; its end calls OnTableCameraMoved as usual,
    // which resets _isMovingCamera.
    _spaceCamera->SetPosition(0);
    _currentIndex = 0;
}

IGameSpaceItem* GameSpaceManager::Get(int index) const
{
    return index >= 0 && index < count() ? _spaceItems[size_t(index)].Get() : nullptr;
}

int GameSpaceManager::GetIndex(const IGameSpaceItem* item) const
{
    for (int i = 0; i < count(); ++i) {
        if (item && Get(i) == item)
            return i;
    }
    return -1;
}

int GameSpaceManager::GetFirstIndexOfLayer(HoldemGameSpaceLayer layer) const
{
    for (int i = 0; i < count(); ++i) {
        if (Get(i)->spaceLayer() == layer)
            return i;
    }
    return -1;
}

void GameSpaceManager::Add(HoldemGameSpaceLayer layer, IGameSpaceItem* item)
{
    if (item && GetIndex(item) < 0) {
        item->SetSpaceLayer(layer);
        // Last for now, which makes it the last of its layer after the sort. With tables at 0 and
        // 1 and the slot machine at 2, a new table gets 3, sorts before the slot machine and ends
        // at 2; the slot machine moves to 3.
        item->SetPosition(count());
        _spaceItems.push_back(item);
    }
    SortByLayer();
    // The item in view may have been waiting to leave with nowhere to go; the new one gives it a
    // neighbour.
    if (IsLeaving(_currentIndex))
        MoveAwayFromLeaving();
}

// The item in view stays in view, whatever comes before it.
void GameSpaceManager::SortByLayer()
{
    IGameSpaceItem* const current = currentSpaceItem();
    std::stable_sort(_spaceItems.begin(), _spaceItems.end(), [](const auto& a, const auto& b) {
        return std::pair(a->spaceLayer(), a->spaceIndex()) < std::pair(b->spaceLayer(), b->spaceIndex());
    });
    PlaceItems();
    if (!current)
        return;
    // The index follows the item: a camera in front of the slot machine at 2 goes along to 3 when
    // a table is put before it.
    _currentIndex = current->spaceIndex();
    _spaceCamera->SetPosition(_currentIndex);
    current->OnShow();
    for (const auto& item : _spaceItems) {
        if (item.Get() != current)
            item->OnHide();
    }
}

void GameSpaceManager::PlaceItems()
{
    for (int i = 0; i < count(); ++i)
        Get(i)->SetPosition(i);
}

void GameSpaceManager::Remove(IGameSpaceItem* item)
{
    if (!item)
        return;
    const int index = GetIndex(item);
    if (index < 0) {
        LogWriter::WriteDebugAll("[Game] spaceItem not exists");
        return;
    }
    _reserveRemoveList.push_back(item);
    if (index == _currentIndex)
        MoveAwayFromLeaving();
    else if (!_isMovingCamera) // or else at the move's end: nothing jumps under the camera
        OnTableCameraMoved();
}

bool GameSpaceManager::IsLeaving(int index) const
{
    // Outside the strip Get gives null, which is not in the list since Remove turns null away; the
    // answer is then no.
    return std::find(_reserveRemoveList.begin(), _reserveRemoveList.end(), Ref<IGameSpaceItem>(Get(index)))
        != _reserveRemoveList.end();
}

// To the left if both sides are as near. While nothing stays, the last item does, too.
void GameSpaceManager::MoveAwayFromLeaving()
{
    for (int distance = 1; distance < count(); ++distance) {
        // From index 2 of five items the order is 1, 3, 0, 4.
        for (const int index : { _currentIndex - distance, _currentIndex + distance }) {
            if (Get(index) && !IsLeaving(index))
                return Move(index, true);
        }
    }
}

void GameSpaceManager::Move(int destIndex, bool isAnimation)
{
    IGameSpaceItem* const item = Get(destIndex);
    // The current index itself is let through: GlanceDone uses that to slide back after a pan.
    if (!item || IsLeaving(destIndex))
        return;
    _currentIndex = destIndex;
    _isMovingCamera = true;
    // What slides away can't be touched any more: a tap there would be meant for what comes.
    for (const Ref<IGameSpaceItem>& other : _spaceItems)
        other->Object().GetOrAddComponent<TouchMute>().SetEnabled(other.Get() != item);
    item->OnShow();
    onMoveToGameSpaceItem(item);
    // Last, since a move without animation can end within this call, and OnTableCameraMoved then
    // needs the new index and resets the flag set above.
    _spaceCamera->Move(destIndex, isAnimation);
}

void GameSpaceManager::Move(HoldemGameSpaceLayer layer, int index, bool isAnimation)
{
    const int first = GetFirstIndexOfLayer(layer);
    // The index counts from the layer's first item: with three tables before it, 0 in the slot
    // machine's layer becomes 3 on the strip.
    if (first >= 0)
        Move(first + index, isAnimation);
}

void GameSpaceManager::Move(Vector2 dir, bool isRightDirection, bool isAnimation)
{
    // Just the sign of X counts. A direction of -30 leads to the left neighbour, or to the right
    // one when isRightDirection is false; past either end Move ignores it.
    const float x = isRightDirection ? dir.X : -dir.X;
    if (x != 0)
        Move(_currentIndex + (x > 0 ? 1 : -1), isAnimation);
}

void GameSpaceManager::OnTableCameraMoved()
{
    // The list is emptied before the first event, so what a handler reserves meanwhile goes into a
    // fresh list and doesn't disturb this loop.
    for (const Ref<IGameSpaceItem>& leaving : std::exchange(_reserveRemoveList, {})) {
        const int index = GetIndex(leaving.Get());
        onRemoveGameSpaceItem(leaving.Get());
        // Gone already, as when it was reserved twice.
        if (index < 0)
            continue;
        // What stood to the right moves up by one. If index 0 leaves while 2 is current, the same
        // item is now at 1.
        if (_currentIndex >= index)
            --_currentIndex;
        _spaceItems.erase(_spaceItems.begin() + index);
    }
    // The current item itself may have left from index 0, which gives -1.
    _currentIndex = std::max(_currentIndex, 0);
    if (IGameSpaceItem* const current = currentSpaceItem()) {
        onChangeCurrentGameSpaceItem(current);
        PlaceItems();
        _currentIndex = current->spaceIndex();
        // Items and camera shift in the same step, so the view doesn't change when something to
        // the left has gone.
        _spaceCamera->SetPosition(_currentIndex);
        for (const auto& item : _spaceItems) {
            if (item.Get() != current)
                item->OnHide();
        }
    }
    _isMovingCamera = false;
}

void GameSpaceManager::Glance(Vector2 startScreenPos, Vector2 currScreenPos, bool isRightDirection)
{
    if (_isMovingCamera)
        return;
    const Camera& camera = *_spaceCamera->tableCamera();
    const SceneObject* parent = _spaceCamera->Object().Parent();
    const auto place = [&](Vector2 screen) {
        // Both points go through the camera as it stands now, so its own place cancels out in the
        // difference, and the parent's space gives the units in which the items are placed.
        const Vector3 world = camera.ToWorld({ screen.X, screen.Y, camera.NearDistance() });
        return parent ? parent->ToLocal(world) : world;
    };
    const float way = place(currScreenPos).X - place(startScreenPos).X;
    const float delta = isRightDirection ? way : -way;
    IGameSpaceItem* const neighbour = delta == 0 ? nullptr : Get(_currentIndex + (delta > 0 ? 1 : -1));
    if (!neighbour)
        return;
    neighbour->OnShow();
    // The delta is the whole way since the pan began and is added to the resting place, so
    // repeated calls during one pan don't add up.
    _spaceCamera->Glance({ delta, 0, 0 });
    Input::Get().TakePress(); // on a button, too
}

void GameSpaceManager::GlanceDone(bool mayMoveOn)
{
    const float offset = _spaceCamera->GetWatchDeltaPos().X;
    // Nothing to settle: a move is under way, or the camera has not left its place and may not go
    // on.
    if (_isMovingCamera || (!mayMoveOn && offset == 0))
        return;
    // With a threshold of 50, an offset of -60 goes to the left neighbour, while 40 or exactly 50
    // slides back.
    if (mayMoveOn && std::abs(offset) > _moveInWatchThreshold)
        Move(_currentIndex + (offset > 0 ? 1 : -1), true);
    else
        Move(_currentIndex, true);
}

SoundSource& GameSpaceManager::PlayAudioClip(IGameSpaceItem& item, Asset<SoundClip> clip, SoundOptions options)
{
    const Ref<SceneObject> object = item.AcquireSoundObject();
    const Vector3 place = item.Object().Position();
    // Depth is taken from the camera, whose object carries the listener, so that only the distance
    // across the strip's plane counts.
    object->SetPosition({ place.X, place.Y, _spaceCamera->Object().Position().Z });
    options.Pitch = 1;
    // Replaces an OnEnded that the caller has set, as Pitch is replaced above: the sound object
    // has to return to the item's pool when the sound ends.
    options.OnEnded = Callback(&item, [space = &item, object] { space->ReleaseSoundObject(object); });
    return SoundManager::Get().PlayEffectOn(*object, std::move(clip), options);
}

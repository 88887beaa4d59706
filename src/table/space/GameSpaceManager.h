#pragma once
#include <vector>

#include "base/shared/SingletonComponent.h"
#include "engine/sound/SoundSource.h"
#include "table/space/IGameSpaceItem.h"

class GameSpaceCamera;

// The strip on which all joined tables and the slot machine stand side by side, one of them in front of the camera.
class GameSpaceManager : public SingletonComponent<GameSpaceManager> {
public:
    struct InitDesc {
        float moveInWatchThreshold; // how far a pan must have pulled the camera to move on
    };
    void Init(InitDesc desc);
    void Clear(); // without events

    int count() const { return int(_spaceItems.size()); }
    int currentIndex() const { return _currentIndex; }
    IGameSpaceItem* Get(int index) const; // none outside the strip
    IGameSpaceItem* currentSpaceItem() const { return Get(_currentIndex); }
    GameSpaceCamera* spaceCamera() const { return _spaceCamera.Get(); }
    int GetIndex(const IGameSpaceItem* item) const; // -1 when it is not there
    int GetFirstIndexOfLayer(HoldemGameSpaceLayer layer) const;
    static float GetSpacePosX(int index);

    void Add(HoldemGameSpaceLayer layer, IGameSpaceItem* item);
    // The item in view leaves when the camera has moved to the nearest one that stays.
    void Remove(IGameSpaceItem* item);

    // What isn't there, or is about to leave, is ignored.
    void Move(int destIndex, bool isAnimation);
    void Move(const IGameSpaceItem* item, bool isAnimation) { Move(GetIndex(item), isAnimation); }
    void Move(HoldemGameSpaceLayer layer, int index, bool isAnimation);
    // To the neighbour on the side that the direction points to, or on the other one.
    void Move(Vector2 dir, bool isRightDirection, bool isAnimation);

    // The camera follows a pan, and settles when it ends: where it is nearest, or where it came from. Screen points.
    void Glance(Vector2 startScreenPos, Vector2 currScreenPos, bool isRightDirection);
    void GlanceDone(bool mayMoveOn);

    // From the item's place: full in front of it, fading with the distance.
    SoundSource& PlayAudioClip(IGameSpaceItem& item, Asset<SoundClip> clip, SoundOptions options = {});

    Event<IGameSpaceItem*> onRemoveGameSpaceItem;
    Event<IGameSpaceItem*> onMoveToGameSpaceItem; // as the camera sets off
    Event<IGameSpaceItem*> onChangeCurrentGameSpaceItem; // after each move, also back to the same

private:
    void SortByLayer();
    void PlaceItems();
    bool IsLeaving(int index) const;
    void MoveAwayFromLeaving();
    void OnTableCameraMoved();

    Ref<GameSpaceCamera> _spaceCamera;
    std::vector<Ref<IGameSpaceItem>> _spaceItems;
    std::vector<Ref<IGameSpaceItem>> _reserveRemoveList;
    int _currentIndex = 0;
    float _moveInWatchThreshold = 0;
    bool _isMovingCamera = false;
};

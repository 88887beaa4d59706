#pragma once
#include <unordered_map>

#include "protocol/GameTypes.h"
#include "table/guide/RangeGuideObj.h"
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/TablePopupData.h"

class Button;
class ScrollArea;
class ScrollSpring;
class Slider;
class TouchBox;

// Edits one range of starting hands: a grid of all 169, which the player taps or slides over, and a slider that chooses
// the strongest.
class RangeGuidePopup : public PopupOf<RangeGuidePopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const RangeGuidePopupData& data) override;
    void OnClose() override { _inDrag = false; }
    // The saved ranges are there.
    void OnLoadHandRange();

    void OnSave();
    void OnClear();
    void OnUp();
    void OnDown();
    void OnChangeRankRatioSlider();
    void OnSelectedOpponents(Ref<SceneObject> toggle);

protected:
    void OnFrame() override;

private:
    using Ranking = std::vector<std::string>;

    Routine GenerateGrid();
    void CreateGridObject(int row, int column);
    void ClearGrid();
    void Check(RangeGuideObj& cell) const { cell.Check({ selectedSpriteName, selectedColor }); }
    void CheckRanks(const Ranking& ranking, float share);
    RangeGuideObj* FindCell(const std::string& hand) const;
    RangeGuideObj* CellUnderTouch(int side) const; // within a square of this side around its middle
    void MovePanelWithAnimation(bool up);
    const Ranking* PocketRankTable();
    void UpdateRankRatioLabel(float ratio);
    void ShowCheckedShare();

    Ref<ScrollArea> _view;
    Ref<SceneObject> _gridLoading, _startPos;
    Ref<TouchBox> _gridCollider;
    Ref<Label> _topRatioLabel;
    Ref<Slider> _rankRatioSlider;
    Ref<Button> _save;
    Ref<ScrollSpring> _lastSpringPanel;
    std::vector<RangeGuideObj*> _rangeObjs; // row by row
    std::unordered_map<std::string, RangeGuideObj*> _rangeObjDict;
    int _selectedRankOpponents = 1;
    HandRangeType _rangeType = HandRangeType::Ring;
    bool _inited = false; // the grid is there
    bool _isRangeShown = false; // the saved one, since the pop-up was opened
    bool _inDrag = false; // a finger lies on the grid

    // --- set in the object file
    std::string pairSpriteName, suitedSpriteName, offSuitedSpriteName, selectedSpriteName;
    Colour pairColor, suitedColor, offSuitedColor, selectedColor; // of the captions
    int rangeObjWidth = 0; // from cell to cell
    int rangeObjColliderWidth = 0; // what a sliding finger must touch of it
    float moveStrength = 1;
    float tapThreshold = 0.2f; // seconds; who holds longer, slides
};

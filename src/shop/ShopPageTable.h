#pragma once
#include "shop/IShopPage.h"

class RowList;
class ScrollArea;

// Things for the table, which are sold there only: groups on the left, the products of the chosen one beside them. In
// the main menu a note takes their place.
class ShopPageTable : public IShopPage {
public:
    static void Describe(ComponentInfo& info);

    void Init(ShopPopup& shopPopup, ShopGroup group) override;
    void SelectSubGroup(int16_t subGroup);
    void OnQuickJoin();

protected:
    RoutineOf<bool> Load() override;
    void Empty() override;
    // The setting that says how many products stand in a line.
    virtual const char* LineSizeCode() const { return "SHOP_TABLE_DETAIL_MAX_SLOT_COUNT_X"; }

private:
    RoutineOf<bool> LoadMenu();
    void Choose(int16_t subGroup);
    RoutineOf<bool> LoadDetail(int16_t subGroup);
    Routine ReloadDetail(int16_t subGroup);
    static void ShowFromStart(ScrollArea& view, RowList& rows, size_t count);
    void OnUpdateMenuSlot(SceneObject& item, int number, int index);
    void OnUpdateDetailSlot(SceneObject& line, int number, int index);

    Ref<SceneObject> _contents, _notice; // none for property
    Ref<SceneObject> _detailSpinner;
    Ref<ScrollArea> _menuScrollView, _detailScrollView;
    Ref<RowList> _menuWrapContent, _detailWrapContent;
    int _lineSize = 1;
    std::vector<int16_t> _availableSubGroups;
    int16_t _selectedSubGroup = -1;
    std::vector<GameProductData> _productDatas; // of that one
};

// Property can be bought anywhere.
class ShopPageProperty : public ShopPageTable {
    const char* LineSizeCode() const override { return "SHOP_PROPERTY_DETAIL_MAX_SLOT_COUNT_X"; }
};

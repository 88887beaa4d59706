#pragma once
#include <vector>

#include "profile/IProfilePage.h"

class Label;
class RowList;
class ScrollArea;
namespace Notify {
struct InventoryItemInfo;
}
namespace Response {
struct InventoryInfo;
}

// What the player owns, three things to a line. A tap on one tells its story, and sells one's own.
class ProfilePageProperty : public IProfilePage {
public:
    static void Describe(ComponentInfo& info);

    void Init(IProfilePopup* profilePopup) override;
    Routine LoadPageData() override;

    void OnPropertyList(const Response::InventoryInfo& message); // the answer for any player
    void OnUpdateProperty(const Notify::InventoryItemInfo& message); // of the player himself

    void OnShowDetail(uint32_t itemIndex, uint16_t slotNo);
    void OnSellProperty();

private:
    struct PropertySlotData {
        uint32_t itemIndex;
        uint16_t slotNo; // the server's number for the place where it lies
    };
    enum class RequestListState { None, Request, Succeeded, Failed };

    void RefreshPropertyList();
    void OnUpdatePropertySlot(SceneObject& line, int number, int realIndex);
    void Select(PropertySlotData slot); // with the item 0: none

    RequestListState _requestListState = RequestListState::None;
    std::vector<PropertySlotData> _propertyList; // in the server's order
    PropertySlotData _selected {};
    Ref<SceneObject> _toggle; // all that the page shows
    Ref<ScrollArea> _scrollView;
    Ref<RowList> _wrapContent;
    Ref<Label> _count, _empty, _desc, _resalePrice;
    Ref<SceneObject> _price, _resaleButton;
};

#pragma once
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/FriendPopupData.h"

class Label;
class LocalizingUILabel;
class UserPhotoLoader;

struct FriendYesNoPopupType_CONVERTER {
    // An unknown name, or value, gives the last type.
    static FriendYesNoPopupType toType(std::string_view name, bool ignoreCase);
    static std::string toType(FriendYesNoPopupType type);
};

// Asks one thing about one player: to invite him, to end the friendship, or to accept his invitation. After an answer
// to an invitation comes the next one; closed without an answer it stays open on the server.
class friendYesNoPopup : public PopupOf<FriendYesNoPopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const FriendYesNoPopupData& data) override;
    Routine BeginClose() override;

    void OnYes();
    void OnNo();
    void OnCancel() { Close(); }
    void OnOk();

private:
    void OnUpdateFriends();
    void Reply(bool isAccepted);

    FriendYesNoPopupData _data;
    bool _isAnswered = false;
    Ref<Label> _name;
    Ref<LocalizingUILabel> _explainLocalizing;
    Ref<UserPhotoLoader> _pic;
};

#pragma once
#include <functional>
#include <memory>

#include "engine/core/Component.h"
#include "engine/view/Texture.h"
#include "protocol/GameTypes.h"

class Picture;
class WebRequest;

// Shows a player's photo on the picture of its object, and a default one while there is none. The own player's photo
// is kept by MyUserData.
class UserPhotoLoader : public Component {
public:
    static void Describe(ComponentInfo& info);

    // useCache: does nothing while just this picture is there.
    void Load(uint64_t playerUid, AvatarType avatarType, const std::string& avatarUrl, bool useCache);
    void Unload();
    // For rows that show one player after the other: nobody has the photo of the one before while his own loads.
    void ChangeTo(uint64_t playerUid, AvatarType avatarType, const std::string& avatarUrl);
    bool IsCached(uint64_t playerUid, AvatarType avatarType, const std::string& avatarUrl) const;

    uint64_t playerUid() const { return _playerUid; }
    AvatarType avatarType() const { return _avatarType; }
    const std::string& avatarUrl() const { return _avatarUrl; }

    Asset<Texture> defaultPhotoTex;
    // What it shows now.
    const Asset<Texture>& photoTex() const { return _photoTex; }
    Event<Asset<Texture>> OnChanged;

    // Takes a photo from the photo server, or from any address, "file://" included, and makes it as small as photos are
    // to be. An address that is empty gives neither request nor photo.
    using Request = std::shared_ptr<WebRequest>;
    using Started = std::function<void(const Request&)>;
    using Result = std::function<void(const Request&, const Asset<Texture>&)>;
    static Routine DownloadUserPhoto(bool isFromCDN, std::string avatarUrl, Started onStarted, Result onResult);

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnUpdateUserData();

    Routine UpdatePhoto();
    Routine LoadingUserPhoto();
    void ShowMyPhoto(AvatarType avatarType);
    void Show(const Asset<Texture>& photo);
    void ShowLoading(bool isLoading);

    uint64_t _playerUid = 0; // 0: nobody
    AvatarType _avatarType = AvatarType::Default;
    std::string _avatarUrl;
    bool _isLoaded = false;

    Ref<Picture> _photo;
    Asset<Texture> _photoTex;
    Ref<SceneObject> loading; // turns while the photo is on its way
};

#pragma once
#include <map>
#include <set>

#include "base/resource/IAssetRepository.h"
#include "base/shared/SingletonComponent.h"

// The single way to assets, by folder and name; the folder is the bundle's name.
//
//   auto file = ResourceLoader::Instance()->Load<ObjectTemplate>("base/object/ui/popup", "popup_backscreen");
//   auto sound = co_await ResourceLoader::Instance()->Await<SoundClip>("base/sound", "fold");
//
// Loads of any kind (AssetKind::Any) share a cache, which every scene change empties; what is missing stays missing
// until then. Loads of one kind always ask the repository. Nothing found is a normal answer.
class ResourceLoader : public SingletonComponent<ResourceLoader> {
public:
    static void Describe(ComponentInfo& info);

    // Built-in resources, downloaded bundles, a developer's folder (which no device has: it yields nothing).
    enum class RepositoryType { kResources, kAssetBundle, kLocal };
    // Of every call that names none.
    RepositoryType ResourceRepoType = RepositoryType::kAssetBundle;
    // Who serves kAssetBundle.
    Ref<IAssetRepository> bundles;

    Asset<AssetObject> Load(std::string dir, std::string assetName, AssetKind type = AssetKind::Any);
    Asset<AssetObject> Load(std::string dir, std::string assetName, RepositoryType overrideRepoType, AssetKind type);
    Asset<AssetObject> Load(std::string_view assetPath); // "folder/name"
    // From the cache, too; none when the asset is of another kind.
    template <class T> Asset<T> Load(std::string dir, std::string assetName)
    {
        return AssetCast<T>(Load(std::move(dir), std::move(assetName)));
    }

    std::vector<Asset<AssetObject>> LoadAll(const std::string& dir, AssetKind type = AssetKind::Any);
    std::vector<Asset<AssetObject>> LoadAll(const std::string& dir, RepositoryType overrideRepoType, AssetKind type);

    // The same beside the frames.
    template <class T> RoutineOf<Asset<T>> Await(std::string dir, std::string assetName)
    {
        Asset<T> asset;
        co_await LoadAsync(std::move(dir), std::move(assetName), {},
            [&asset](const Asset<AssetObject>& loaded) { asset = AssetCast<T>(loaded); });
        co_return asset;
    }

    // Ends with onLoaded, then onProgress(1). Either may be absent.
    Routine LoadAsync(std::string dir, std::string assetName, AssetProgress onProgress, AssetLoaded onLoaded);
    Routine LoadAsync(
        std::string dir, std::string assetName, AssetKind type, AssetProgress onProgress, AssetLoaded onLoaded);
    Routine LoadAsync(std::string dir, std::string assetName, RepositoryType overrideRepoType, AssetKind type,
        AssetProgress onProgress, AssetLoaded onLoaded);
    Routine LoadAsync(std::string assetPath, AssetProgress onProgress, AssetLoaded onLoaded);

    void RemoveCache(std::string dir, std::string assetName);
    void RemoveCache(std::string dir, std::string assetName, RepositoryType overrideRepoType);
    void RemoveCacheAll() { _cacheLoadObjects.clear(); }
    // Empty the cache first: what it holds stays.
    Routine UnloadUnusedAssets(bool canUnloadUnusedAssets, bool canCollectGC, bool waitForEndOfFrame);

    // False, with a log line, when either is empty or begins or ends with "/". A folder within the name moves to dir.
    static bool CheckValidPath(std::string& dir, std::string& assetName);

protected:
    void OnCreated() override;

private:
    using CacheKey = std::pair<RepositoryType, std::string>;
    struct InFlight;

    const Asset<AssetObject>* FindInCache(const CacheKey& key) const;

    std::map<CacheKey, Asset<AssetObject>> _cacheLoadObjects; // none where nothing was found
    std::set<CacheKey> _currLoadingObjects;
};
extern template class SingletonComponent<ResourceLoader>;

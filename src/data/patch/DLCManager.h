#pragma once
#include <map>

#include "base/resource/IAssetRepository.h"
#include "data/patch/DLCData.h"
#include "engine/core/Bundle.h"
#include "engine/core/Component.h"

// Opens the downloaded bundles when something is loaded from them, those that they depend on first, and keeps them
// open. A bundle goes by its name in the content list: the resource folder that the resource loader asks for.
class DLCManager : public Component {
public:
    struct DLCInfo {
        std::string bundleName;
        DLCData dlcData;
    };
    using OpenBundle = std::shared_ptr<const Bundle>;
    using BundleLoaded = std::function<void(const OpenBundle& bundle)>;
    using AllLoaded = std::function<void(const std::vector<Asset<AssetObject>>& assets)>;

    // From now on the bundle can be opened.
    void AddDLCInfo(const std::string& bundleName, const DLCData& dlcData);

    // None when it isn't registered, not stored or damaged.
    OpenBundle LoadDLC(const std::string& bundleName, bool withDependencies);
    // Another routine that opens the same bundle is waited for; then onLoaded is not called.
    Routine LoadDLCAsync(std::string bundleName, BundleLoaded onLoaded, bool withDependencies);

    // These open the bundle when it is needed. One that holds scenes gives no assets.
    Asset<AssetObject> Load(
        const std::string& bundleName, const std::string& assetName, AssetKind type = AssetKind::Any);
    std::vector<Asset<AssetObject>> LoadAll(const std::string& bundleName, AssetKind type = AssetKind::Any);
    Routine LoadAsync(
        std::string bundleName, std::string assetName, AssetKind type, AssetProgress onProgress, AssetLoaded onLoaded);
    Routine LoadAsyncAll(std::string bundleName, AssetKind type, AssetProgress onProgress, AllLoaded onLoaded);

    // With all objects, what was loaded from the bundle reads as none from now on.
    void Unload(const std::string& bundleName, bool isAllObjects);
    void UnloadAll(bool isAllObjects);

private:
    void OnDestroyed() override;

    bool IsOpen(const std::string& bundleName) const { return _loadedBundles.contains(bundleName); }
    RoutineHandle FindJob(const std::string& bundleName) const;
    RoutineHandle StartOpening(const std::string& bundleName);
    Routine OpenAlone(std::string bundleName, DLCData data);
    void Keep(const std::string& bundleName, OpenBundle bundle);
    OpenBundle FindOpen(const std::string& bundleName) const;
    OpenBundle FindWithAssets(const std::string& bundleName) const;
    Routine OpenForLoad(std::string bundleName);

    std::map<std::string, DLCInfo> _dlcInfos;
    std::map<std::string, OpenBundle> _loadedBundles; // none where the file is damaged
    std::map<std::string, RoutineHandle> _currLoadingAsyncJobs;
};

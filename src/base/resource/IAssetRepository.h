#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Routine.h"

using AssetProgress = std::function<void(float share)>; // 0 to 1
using AssetLoaded = std::function<void(const Asset<AssetObject>& asset)>; // none when there is no such asset

// Where downloaded bundles come from. The content manager implements it and gives itself to the resource loader.
class IAssetRepository {
public:
    virtual ~IAssetRepository() = default;

    virtual Asset<AssetObject> Load(const std::string& bundleName, const std::string& assetName, AssetKind type) = 0;
    virtual std::vector<Asset<AssetObject>> LoadAll(const std::string& bundleName, AssetKind type) = 0;
    // Always ends with one call of onLoaded.
    virtual Routine LoadAsync(std::string bundleName, std::string assetName, AssetKind type, AssetProgress onProgress,
        AssetLoaded onLoaded) = 0;
};

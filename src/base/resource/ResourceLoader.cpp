/*
 * Finds assets by folder and name, at once or over several frames, in the built-in resources or
 * through the bundle repository. Each single load first has CheckValidPath bring the path into one
 * form, from which the cache key is built together with the repository type. Loads of any kind go
 * through _cacheLoadObjects, which also remembers misses; LoadAsync adds _currLoadingObjects, so
 * that calls for the same key wait for the first one instead of loading again.
 */
#include "base/resource/ResourceLoader.h"

#include "engine/core/ComponentInfo.h"

template class SingletonComponent<ResourceLoader>;

// Marks a load that others wait for. It goes with its routine, however that ends.
struct ResourceLoader::InFlight {
    InFlight(ResourceLoader& loader, CacheKey key)
        : Loader(&loader)
        , Key(std::move(key))
    {
        loader._currLoadingObjects.insert(Key);
    }
    // The destructor of a copy would take the key out while the load is still running.
    InFlight(const InFlight&) = delete;
    ~InFlight()
    {
        if (Loader)
            Loader->_currLoadingObjects.erase(Key);
    }
    const Ref<ResourceLoader> Loader;
    const CacheKey Key;
};

void ResourceLoader::Describe(ComponentInfo& info)
{
    info.FullName("kuvbase.ResourceLoader");
    info.Field("ResourceRepoType", &ResourceLoader::ResourceRepoType);
}

void ResourceLoader::OnCreated()
{
    SingletonComponent::OnCreated();
    if (ResourceRepoType == RepositoryType::kLocal)
        LogWriter::RaiseException("[ResourceLoader] Cannot set repo-type local on device");
}

bool ResourceLoader::CheckValidPath(std::string& dir, std::string& assetName)
{
    const auto fail = [&](const std::string& what) {
        LogWriter::WriteErrorAll("[ResourceLoader] {} dir: {}, assetName: {}", what, dir, assetName);
        return false;
    };
    if (dir.empty() || assetName.empty())
        return fail("dir or assetName is null.");
    for (const std::string& part : { dir, assetName }) {
        if (part.starts_with('/') || part.ends_with('/'))
            return fail("the last character '/' of the dir is not available.");
    }
    // "base/ui" with "popup/back" becomes "base/ui/popup" with "back", so both spellings lead to
    // the same bundle and the same key.
    if (const size_t slash = assetName.rfind('/'); slash != assetName.npos) {
        dir += "/" + assetName.substr(0, slash);
        assetName.erase(0, slash + 1);
    }
    return true;
}

const Asset<AssetObject>* ResourceLoader::FindInCache(const CacheKey& key) const
{
    // A null pointer means that the key is not cached; a pointer to an empty asset means that it
    // was looked for and not found.
    const auto found = _cacheLoadObjects.find(key);
    return found == _cacheLoadObjects.end() ? nullptr : &found->second;
}

// --- at once

Asset<AssetObject> ResourceLoader::Load(std::string dir, std::string assetName, AssetKind type)
{
    return Load(std::move(dir), std::move(assetName), ResourceRepoType, type);
}

Asset<AssetObject> ResourceLoader::Load(std::string_view assetPath)
{
    // Splits at the last slash: "base/sound/fold" gives "base/sound" and "fold". A path without a
    // slash yields nothing, and no log line.
    const size_t slash = assetPath.rfind('/');
    if (slash == assetPath.npos)
        return nullptr;
    return Load(std::string(assetPath.substr(0, slash)), std::string(assetPath.substr(slash + 1)));
}

Asset<AssetObject> ResourceLoader::Load(
    std::string dir, std::string assetName, RepositoryType overrideRepoType, AssetKind type)
{
    // The check has to come before the key is built, as it may move part of the name into dir.
    if (!CheckValidPath(dir, assetName) || overrideRepoType == RepositoryType::kLocal)
        return nullptr;
    const CacheKey key { overrideRepoType, dir + "/" + assetName };
    // A load of one kind neither reads nor fills the cache; otherwise its miss would count as a
    // miss for every kind.
    const bool isCached = type == AssetKind::Any;
    if (const auto* known = isCached ? FindInCache(key) : nullptr)
        return *known;
    Asset<AssetObject> asset;
    if (overrideRepoType == RepositoryType::kResources)
        asset = App::Get().Assets.Load(dir, assetName, type);
    else if (bundles)
        asset = bundles->Load(dir, assetName, type);
    // An empty result is stored too, so the next call for it does not reach the repository until
    // the entry is removed.
    if (isCached)
        _cacheLoadObjects[key] = asset;
    return asset;
}

std::vector<Asset<AssetObject>> ResourceLoader::LoadAll(const std::string& dir, AssetKind type)
{
    return LoadAll(dir, ResourceRepoType, type);
}

std::vector<Asset<AssetObject>> ResourceLoader::LoadAll(
    const std::string& dir, RepositoryType overrideRepoType, AssetKind type)
{
    std::vector<Asset<AssetObject>> assets;
    if (overrideRepoType == RepositoryType::kResources)
        assets = App::Get().Assets.LoadAll(dir, type);
    else if (overrideRepoType == RepositoryType::kAssetBundle && bundles)
        assets = bundles->LoadAll(dir, type);
    // LoadAll does not read the cache but fills it under the keys that Load uses: "fold" from
    // "base/sound" is then found as "base/sound/fold".
    if (type == AssetKind::Any) {
        for (const Asset<AssetObject>& asset : assets)
            _cacheLoadObjects[{ overrideRepoType, dir + "/" + asset->Name() }] = asset;
    }
    return assets;
}

// --- over several frames

Routine ResourceLoader::LoadAsync(
    std::string dir, std::string assetName, AssetProgress onProgress, AssetLoaded onLoaded)
{
    return LoadAsync(std::move(dir), std::move(assetName), ResourceRepoType, AssetKind::Any, std::move(onProgress),
        std::move(onLoaded));
}

Routine ResourceLoader::LoadAsync(
    std::string dir, std::string assetName, AssetKind type, AssetProgress onProgress, AssetLoaded onLoaded)
{
    return LoadAsync(
        std::move(dir), std::move(assetName), ResourceRepoType, type, std::move(onProgress), std::move(onLoaded));
}

Routine ResourceLoader::LoadAsync(std::string assetPath, AssetProgress onProgress, AssetLoaded onLoaded)
{
    // Without a slash, rfind gives npos, which is cut to the length: "fold" becomes dir "fold" and
    // an empty name. CheckValidPath refuses that, and onLoaded gets an empty asset. The second min
    // keeps substr from throwing for a start beyond the end.
    const size_t slash = std::min(assetPath.rfind('/'), assetPath.size());
    return LoadAsync(assetPath.substr(0, slash), assetPath.substr(std::min(slash + 1, assetPath.size())),
        std::move(onProgress), std::move(onLoaded));
}

Routine ResourceLoader::LoadAsync(std::string dir, std::string assetName, RepositoryType overrideRepoType,
    AssetKind type, AssetProgress onProgress, AssetLoaded onLoaded)
{
    // The captured callbacks are parameters of the coroutine and live in its frame, so they
    // outlast every wait below.
    const auto deliver = [&](const Asset<AssetObject>& asset) {
        if (onLoaded)
            onLoaded(asset);
        if (onProgress)
            onProgress(1);
    };
    if (!CheckValidPath(dir, assetName)) {
        deliver(nullptr);
        co_return;
    }
    if (overrideRepoType == RepositoryType::kLocal)
        co_return;

    const CacheKey key { overrideRepoType, dir + "/" + assetName };
    const bool isCached = type == AssetKind::Any;
    std::optional<InFlight> inFlight;
    if (isCached) {
        // The one on its way may be stopped, or its result be gone from the cache again: then this one loads.
        while (!FindInCache(key) && _currLoadingObjects.contains(key))
            co_await NextFrame();
        if (const auto* known = FindInCache(key)) {
            // Passes a copy, because onLoaded may empty the cache and known would then point to
            // nothing.
            deliver(Asset(*known));
            co_return;
        }
        // Nothing waits between the last look at the set and this mark. Of several waiters left
        // without a result, the first to resume marks the key and the others go on waiting.
        inFlight.emplace(*this, key);
    }

    Asset<AssetObject> asset;
    if (overrideRepoType == RepositoryType::kResources) {
        const auto request = App::Get().Assets.LoadAsync(dir, assetName, type);
        while (!request->IsDone()) {
            if (onProgress)
                onProgress(request->Progress());
            co_await NextFrame();
        }
        asset = request->Result();
    } else if (bundles) {
        // The callback writes to a local of this routine, which stays suspended until the inner
        // load ends. onProgress is copied, not moved, since deliver needs it once more.
        co_await bundles->LoadAsync(
            dir, assetName, type, onProgress, [&asset](const Asset<AssetObject>& loaded) { asset = loaded; });
    }
    if (isCached)
        _cacheLoadObjects[key] = asset;
    // The mark goes before the callbacks run, so an onLoaded that removes the entry and asks again
    // does not wait for this routine.
    inFlight.reset();
    deliver(asset);
}

// --- giving back

void ResourceLoader::RemoveCache(std::string dir, std::string assetName)
{
    RemoveCache(std::move(dir), std::move(assetName), ResourceRepoType);
}

void ResourceLoader::RemoveCache(std::string dir, std::string assetName, RepositoryType overrideRepoType)
{
    // The check gives the key the same form as in Load. This also forgets a miss, but a LoadAsync
    // still under way stores its result afterwards.
    if (CheckValidPath(dir, assetName))
        _cacheLoadObjects.erase({ overrideRepoType, dir + "/" + assetName });
}

Routine ResourceLoader::UnloadUnusedAssets(bool canUnloadUnusedAssets, bool canCollectGC, bool waitForEndOfFrame)
{
    if (waitForEndOfFrame)
        co_await EndOfFrame();
    if (canUnloadUnusedAssets)
        App::Get().Assets.UnloadUnused();
}

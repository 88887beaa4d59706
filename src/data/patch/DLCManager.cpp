/*
 * Keeps by bundle name what is registered, what is open and what is just being opened. Load and
 * LoadAll open a bundle at once through LoadDLC; LoadAsync and LoadAsyncAll go through
 * OpenForLoad, which joins an opening under way or starts one. Both ways end in Keep, and
 * FindWithAssets then decides whether assets can be taken from the bundle. AddDLCInfo has to come
 * first, or nothing opens. An open entry without a bundle stands for a damaged file.
 */
#include "data/patch/DLCManager.h"

#include "base/log/LogWriter.h"
#include "data/patch/DLCRepository.h"
#include "engine/basics/Text.h"
#include "engine/core/App.h"
#include "engine/core/Run.h"

// The names are looked up as bundle names, whatever the field is called. "a;;b" gives a and b.
static std::vector<std::string> Dependencies(const DLCData& data)
{
    const auto names = SplitDroppingEmpty(data.depenBundleFileNames, ";");
    return { names.begin(), names.end() };
}

void DLCManager::AddDLCInfo(const std::string& bundleName, const DLCData& dlcData)
{
    // A bundle that is open already stays as it is; the new data counts from its next opening.
    _dlcInfos.insert_or_assign(bundleName, DLCInfo { bundleName, dlcData });
}

// --- bundles

DLCManager::OpenBundle DLCManager::FindOpen(const std::string& bundleName) const
{
    const auto bundle = _loadedBundles.find(bundleName);
    return bundle == _loadedBundles.end() ? nullptr : bundle->second;
}

RoutineHandle DLCManager::FindJob(const std::string& bundleName) const
{
    const auto job = _currLoadingAsyncJobs.find(bundleName);
    return job == _currLoadingAsyncJobs.end() ? RoutineHandle() : job->second;
}

void DLCManager::Keep(const std::string& bundleName, OpenBundle bundle)
{
    // A null bundle is kept too, so a damaged file isn't read again until Unload removes its
    // entry.
    App::Get().Assets.OpenBundle(bundle);
    _loadedBundles[bundleName] = std::move(bundle);
}

DLCManager::OpenBundle DLCManager::LoadDLC(const std::string& bundleName, bool withDependencies)
{
    if (IsOpen(bundleName))
        return FindOpen(bundleName);
    if (const RoutineHandle job = FindJob(bundleName)) {
        job->RunToEnd();
        return FindOpen(bundleName);
    }
    const auto info = _dlcInfos.find(bundleName);
    if (info == _dlcInfos.end())
        return nullptr;
    const DLCData data = info->second.dlcData;
    if (withDependencies) {
        // Their own dependencies are left out, so two bundles that name each other can't go round
        // for ever. If a needs b and b needs c, loading a opens b and a.
        for (const std::string& name : Dependencies(data))
            LoadDLC(name, false);
    }
    const DLCRepository* const repository = DLCRepository::Instance();
    if (!repository->IsVersioned(data.fileName, data.checksum))
        return nullptr;
    // A bundle that names itself as a dependency is open by now.
    if (!IsOpen(bundleName))
        Keep(bundleName, repository->GetAssetBundle(data.fileName, data.checksum));
    return FindOpen(bundleName);
}

// Without what it depends on.
Routine DLCManager::OpenAlone(std::string bundleName, DLCData data)
{
    if (IsOpen(bundleName))
        co_return;
    const auto request = DLCRepository::Instance()->GetAssetBundleAsync(data.fileName, data.checksum);
    if (!request)
        co_return;
    co_await request;
    // Asked again, as LoadDLC may have opened it during the wait.
    if (!IsOpen(bundleName))
        Keep(bundleName, request->Result());
}

Routine DLCManager::LoadDLCAsync(std::string bundleName, BundleLoaded onLoaded, bool withDependencies)
{
    // The routine doesn't find itself here, since StartOpening enters its job only after the first
    // step.
    if (const RoutineHandle other = FindJob(bundleName); other && !IsOpen(bundleName)) {
        co_await other;
        co_return;
    }
    const auto info = _dlcInfos.find(bundleName);
    if (!IsOpen(bundleName) && info != _dlcInfos.end()) {
        // A copy, as AddDLCInfo may replace the entry during the waits.
        const DLCData data = info->second.dlcData;
        for (const std::string& name : withDependencies ? Dependencies(data) : std::vector<std::string>()) {
            // Not through the routine that may be opening it: that one waits for its own, which may name this bundle.
            if (const auto needed = _dlcInfos.find(name); needed != _dlcInfos.end())
                co_await OpenAlone(name, needed->second.dlcData);
        }
        co_await OpenAlone(bundleName, data);
        _currLoadingAsyncJobs.erase(bundleName);
    }
    if (onLoaded)
        onLoaded(FindOpen(bundleName));
}

// None when the first step was the last.
RoutineHandle DLCManager::StartOpening(const std::string& bundleName)
{
    const RoutineHandle job = StartRoutine(LoadDLCAsync(bundleName, {}, true));
    // A routine that ended in its first step has passed its own erase, so nothing would remove an
    // entry made now.
    if (job)
        _currLoadingAsyncJobs[bundleName] = job;
    return job;
}

void DLCManager::Unload(const std::string& bundleName, bool isAllObjects)
{
    // Assets goes by the bundle's own name, the map by the one in the content list.
    if (const OpenBundle bundle = FindOpen(bundleName))
        App::Get().Assets.CloseBundle(bundle->Name(), isAllObjects);
    _loadedBundles.erase(bundleName);
}

void DLCManager::UnloadAll(bool)
{
    // Each turn erases one entry, also one with a null bundle, so the loop ends.
    while (!_loadedBundles.empty())
        Unload(_loadedBundles.begin()->first, false);
}

void DLCManager::OnDestroyed()
{
    Component::OnDestroyed();
    _dlcInfos.clear();
    UnloadAll(false);
}

// --- assets

DLCManager::OpenBundle DLCManager::FindWithAssets(const std::string& bundleName) const
{
    const OpenBundle bundle = FindOpen(bundleName);
    if (!bundle && IsOpen(bundleName))
        LogWriter::WriteWarningAll("[DLCManager] _loadedBundles[{}].assetBundle is null", bundleName);
    return bundle && !bundle->HasScenes() ? bundle : nullptr;
}

Asset<AssetObject> DLCManager::Load(const std::string& bundleName, const std::string& assetName, AssetKind type)
{
    LoadDLC(bundleName, true);
    const OpenBundle bundle = FindWithAssets(bundleName);
    return bundle ? App::Get().Assets.LoadFrom(bundle->Name(), assetName, type) : nullptr;
}

std::vector<Asset<AssetObject>> DLCManager::LoadAll(const std::string& bundleName, AssetKind type)
{
    LoadDLC(bundleName, true);
    const OpenBundle bundle = FindWithAssets(bundleName);
    return bundle ? App::Get().Assets.LoadAllFrom(bundle->Name(), type) : std::vector<Asset<AssetObject>>();
}

Routine DLCManager::OpenForLoad(std::string bundleName)
{
    if (IsOpen(bundleName))
        co_return;
    if (const RoutineHandle other = FindJob(bundleName))
        co_await other;
    else
        co_await StartOpening(bundleName);
}

static Routine WaitFor(std::shared_ptr<AssetOperation> request, AssetProgress onProgress)
{
    while (!request->IsDone()) {
        if (onProgress)
            onProgress(request->Progress());
        co_await NextFrame();
    }
}

Routine DLCManager::LoadAsync(
    std::string bundleName, std::string assetName, AssetKind type, AssetProgress onProgress, AssetLoaded onLoaded)
{
    co_await OpenForLoad(bundleName);
    // Stays empty when the bundle can't be opened or holds scenes. onLoaded is called all the
    // same, and before the progress of 1, so whoever sees 1 has had the answer.
    Asset<AssetObject> asset;
    if (const OpenBundle bundle = FindWithAssets(bundleName)) {
        const auto request = App::Get().Assets.LoadFromAsync(bundle->Name(), assetName, type);
        co_await WaitFor(request, onProgress);
        asset = request->Result();
    }
    if (onLoaded)
        onLoaded(asset);
    if (onProgress)
        onProgress(1);
}

Routine DLCManager::LoadAsyncAll(std::string bundleName, AssetKind type, AssetProgress onProgress, AllLoaded onLoaded)
{
    co_await OpenForLoad(bundleName);
    // As in LoadAsync, the answer comes even when it is empty, and the progress of 1 after it.
    std::vector<Asset<AssetObject>> assets;
    if (const OpenBundle bundle = FindWithAssets(bundleName)) {
        const auto request = App::Get().Assets.LoadAllFromAsync(bundle->Name(), type);
        co_await WaitFor(request, onProgress);
        assets = request->Results();
    }
    if (onLoaded)
        onLoaded(assets);
    if (onProgress)
        onProgress(1);
}

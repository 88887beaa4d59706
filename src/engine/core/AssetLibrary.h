#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Bundle.h"
#include "engine/core/Routine.h"

// An asset or bundle on its way. A routine can wait for it; FinishNow blocks until it is there.
class AssetOperation : public CustomWait {
public:
    virtual bool IsDone() = 0;
    virtual float Progress() = 0; // 0 to 1
    // None until done, or when nothing was found.
    virtual Asset<AssetObject> Result() = 0;
    virtual std::vector<Asset<AssetObject>> Results() = 0;
    bool KeepWaiting() final { return !IsDone(); }
};

// Finds and shares what can be loaded: built-in resources by path, and the assets of opened bundles.
class AssetLibrary {
public:
    AssetLibrary();

    // How a file of this ending becomes an asset, in two steps: the first may run on any thread, the second, which
    // it returns, runs on the main thread. A broken file gives none.
    using Finish = std::function<Asset<AssetObject>()>;
    using Reader = std::function<Finish(FileBytes bytes, const std::string& path)>;
    void AddReader(std::string ending, AssetKind kind, Reader reader);

    // --- built-in resources: whatever lies in these bundles, or in a folder of readable files
    // A bundle may stand below a folder, as all the game's bundles do when the app brings them along.
    void AddBuiltIn(std::shared_ptr<const Bundle> bundle, std::string folder = {});
    Asset<AssetObject> Load(std::string_view folder, std::string_view name, AssetKind kind = AssetKind::Any);
    std::vector<Asset<AssetObject>> LoadAll(std::string_view folder, AssetKind kind = AssetKind::Any);
    std::shared_ptr<AssetOperation> LoadAsync(
        std::string_view folder, std::string_view name, AssetKind kind = AssetKind::Any);

    // --- downloaded bundles, each under its own name; "folder/name" in content finds them too
    void OpenBundle(std::shared_ptr<const Bundle> bundle);
    // With its assets destroyed, references to them read as none.
    void CloseBundle(std::string_view name, bool destroyAssets);
    Asset<AssetObject> LoadFrom(std::string_view bundle, std::string_view name, AssetKind kind = AssetKind::Any);
    std::vector<Asset<AssetObject>> LoadAllFrom(std::string_view bundle, AssetKind kind = AssetKind::Any);
    std::shared_ptr<AssetOperation> LoadFromAsync(
        std::string_view bundle, std::string_view name, AssetKind kind = AssetKind::Any);
    std::shared_ptr<AssetOperation> LoadAllFromAsync(std::string_view bundle, AssetKind kind = AssetKind::Any);

    // As content links write it: "folder/name", first in opened bundles, then built in.
    Asset<AssetObject> Find(std::string_view path, AssetKind kind);
    Asset<AssetObject> FindScene(std::string_view name);

    // Everything loaded and alive; the debug list shows it.
    std::vector<Asset<AssetObject>> Loaded(AssetKind kind = AssetKind::Any) const;
    // Acts after this frame's destructions: what nothing refers to goes.
    void UnloadUnused() { _unloadAsked = true; }

    // Pictures of single screens fill them with the samples that their files hold.
    bool WithSamples = false;

private:
    friend class App;
    struct Source {
        std::shared_ptr<const Bundle> From;
        std::map<std::string, Asset<AssetObject>, std::less<>> Loaded; // by entry
        std::string Folder; // above all entries
    };
    struct Pending;

    Asset<AssetObject> LoadEntry(Source& source, const Bundle::Entry& entry);
    const Bundle::Entry* FindEntry(const Source& source, std::string_view path, AssetKind kind) const;
    Asset<AssetObject> LoadPath(Source& source, std::string_view path, AssetKind kind);
    std::vector<Asset<AssetObject>> LoadBelow(Source& source, std::string_view folder, AssetKind kind);
    std::shared_ptr<AssetOperation> Start(std::shared_ptr<Source> source, std::vector<const Bundle::Entry*> entries);
    Asset<AssetObject> Finished(Asset<AssetObject> asset, std::string_view name);
    bool IsAnyComing();
    void CarryOutUnloading();

    struct KindReader {
        AssetKind Kind;
        Reader Read;
    };
    std::map<std::string, KindReader, std::less<>> _readers;
    std::vector<std::shared_ptr<Source>> _builtIn;
    std::map<std::string, std::shared_ptr<Source>, std::less<>> _bundles;
    std::vector<Asset<AssetObject>> _coming; // there, but not ready
    bool _unloadAsked = false;
};

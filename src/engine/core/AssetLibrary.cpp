/*
 * Finds assets by path and kind among the entries of bundles and keeps them by file name, one list
 * for each source. Loading has two steps: a reader turns bytes into a Finish, and the Finish makes
 * the asset. LoadEntry does both at once; Pending reads on worker threads and leaves the Finish to
 * whoever asks the operation on the main thread. Both put their result into the source's Loaded
 * list, so callers share one asset. That list holds its assets until CarryOutUnloading removes
 * those that nobody else holds.
 */
#include "engine/core/AssetLibrary.h"

#include <atomic>
#include <future>
#include <optional>

#include "engine/basics/Doing.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/core/TextAsset.h"
#include "engine/core/Workers.h"

static bool Fits(AssetKind wanted, AssetKind kind) { return wanted == AssetKind::Any || wanted == kind; }

// "folder/name.png" is called "name".
static std::string AssetName(std::string_view file)
{
    // Without a slash rfind gives npos, and npos + 1 is 0, so nothing is cut. The name ends at the
    // first dot: "maps/intro.scene.xml" gives "intro".
    file.remove_prefix(file.rfind('/') + 1);
    return std::string(file.substr(0, file.find('.')));
}

// Files on their way from other threads; whoever asks first on the main thread fetches the assets.
struct AssetLibrary::Pending final : AssetOperation {
    struct Part {
        std::string Entry;
        std::future<Finish> Coming;
        Asset<AssetObject> Done;
    };
    Pending(AssetLibrary& library, std::shared_ptr<Source> from)
        : Library(library)
        , From(std::move(from))
    {
    }
    // Nobody waits any more: what has not begun is left.
    ~Pending() override { *IsAbandoned = true; }

    void Read(const Bundle::Entry& entry, std::string name, const Reader& read)
    {
        const auto result = std::make_shared<std::promise<Finish>>();
        Parts.push_back({ name, result->get_future(), nullptr });
        // The task holds the bundle, which keeps the entry alive, and its own share of the flag.
        // It doesn't touch this Pending, which may be gone by the time it runs.
        Workers::Do([result, &entry, name = std::move(name), read, bundle = From->From, isAbandoned = IsAbandoned] {
            Finish finish;
            try {
                if (!*isAbandoned)
                    finish = read(bundle->Read(entry), name);
            } catch (...) {
                ReportCurrentException();
            }
            // Set after a failed or abandoned read, too, then with an empty Finish, so that Fetch
            // gets an answer for the part.
            result->set_value(std::move(finish));
        });
    }
    void Fetch(bool block)
    {
        // Parts are taken over in order, up to the first that isn't ready; the next call goes on
        // from there.
        for (; Fetched < Parts.size(); ++Fetched) {
            Part& part = Parts[Fetched];
            if (!part.Coming.valid())
                continue;
            if (!block && part.Coming.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
                return;
            const Finish finish = part.Coming.get();
            Asset<AssetObject>& loaded = From->Loaded[part.Entry];
            // Another load may have brought the same entry meanwhile; then that asset is used and
            // this Finish dropped. A destroyed asset reads as none and is replaced.
            if (!loaded && finish) {
                const Doing doing("takes over", part.Entry);
                loaded = Library.Finished(finish(), part.Entry);
            }
            part.Done = loaded;
        }
    }
    bool IsFetched()
    {
        Fetch(false);
        return Fetched == Parts.size();
    }
    // With the pictures that they show, so that whoever opens a screen next sees it whole.
    bool IsDone() override { return IsFetched() && (IsHurried || !Library.IsAnyComing()); }
    bool FinishNow() override
    {
        // Waits for the files, but not for pictures still in the making: from now on IsDone leaves
        // those out.
        Fetch(true);
        return IsHurried = true;
    }
    // The extra 1 keeps the value below 1 until all is done: three fetched parts with a picture
    // still coming give 3 / 4.
    float Progress() override { return IsDone() ? 1.0f : float(Fetched) / float(Parts.size() + 1); }
    Asset<AssetObject> Result() override { return IsDone() && !Parts.empty() ? Parts[0].Done : nullptr; }
    std::vector<Asset<AssetObject>> Results() override
    {
        // Doesn't ask IsDone, so it gives what is there so far. Parts without an asset leave no
        // gap in the list.
        std::vector<Asset<AssetObject>> results;
        for (const Part& part : Parts) {
            if (part.Done)
                results.push_back(part.Done);
        }
        return results;
    }

    AssetLibrary& Library;
    // Keeps the source and its Loaded list alive if the bundle is closed meanwhile. It is null
    // only when there are no parts.
    const std::shared_ptr<Source> From;
    const std::shared_ptr<std::atomic<bool>> IsAbandoned = std::make_shared<std::atomic<bool>>(false);
    std::vector<Part> Parts;
    size_t Fetched = 0;
    bool IsHurried = false;
};

static std::string FileName(const Bundle::Entry& entry) { return entry.Path + "." + entry.Ending; }

AssetLibrary::AssetLibrary()
{
    ObjectTemplate::AddReaders(*this);
    for (const char* ending : { "txt", "bytes", "json", "csv", "config" }) {
        AddReader(ending, AssetKind::Text, [](FileBytes bytes, const std::string&) -> Finish {
            return [bytes]() -> Asset<AssetObject> { return MakeAsset<TextAsset>(std::string(bytes.View())); };
        });
    }
}

void AssetLibrary::AddReader(std::string ending, AssetKind kind, Reader reader)
{
    // A later reader for the same ending replaces the earlier one.
    _readers.insert_or_assign(std::move(ending), KindReader { kind, std::move(reader) });
}

void AssetLibrary::AddBuiltIn(std::shared_ptr<const Bundle> bundle, std::string folder)
{
    // The order of these calls is the order of search: for the same path, Load prefers the earlier
    // source.
    if (bundle)
        _builtIn.push_back(std::make_shared<Source>(Source { std::move(bundle), {}, std::move(folder) }));
}

static std::string Join(std::string_view folder, std::string_view name)
{
    return folder.empty() ? std::string(name) : std::string(folder) + "/" + std::string(name);
}

// What is left of the path within the folder; none outside of it.
static std::optional<std::string_view> Within(std::string_view folder, std::string_view path)
{
    if (folder.empty())
        return path;
    // A slash must follow the folder, so "ui" does not contain "uikit/a".
    if (!path.starts_with(folder) || (path.size() > folder.size() && path[folder.size()] != '/'))
        return std::nullopt;
    // Within "ui", "ui/a" gives "a". For "ui" itself min keeps the start at 2, the end of the
    // path, and the rest is empty; a start of 3 would make substr throw.
    return path.substr(std::min(folder.size() + 1, path.size()));
}

const Bundle::Entry* AssetLibrary::FindEntry(const Source& source, std::string_view path, AssetKind kind) const
{
    // The path has no ending, so several entries may match; the first whose reader gives the
    // wanted kind is taken. Those without a reader are passed over.
    for (const Bundle::Entry& entry : source.From->Entries()) {
        if (entry.Path != path)
            continue;
        const auto reader = _readers.find(entry.Ending);
        if (reader != _readers.end() && Fits(kind, reader->second.Kind))
            return &entry;
    }
    return nullptr;
}

Asset<AssetObject> AssetLibrary::LoadEntry(Source& source, const Bundle::Entry& entry)
{
    const std::string name = FileName(entry);
    const auto known = source.Loaded.find(name);
    // A name whose read failed or whose asset was destroyed holds none, so it is read again.
    if (known != source.Loaded.end() && known->second)
        return known->second;
    const Doing doing("reads", name);
    const Finish finish = _readers.find(entry.Ending)->second.Read(source.From->Read(entry), name);
    Asset<AssetObject> asset = finish ? Finished(finish(), name) : nullptr;
    source.Loaded.insert_or_assign(name, asset);
    return asset;
}

// A new asset, of which parts may still be on their way.
Asset<AssetObject> AssetLibrary::Finished(Asset<AssetObject> asset, std::string_view name)
{
    if (asset)
        asset->SetName(AssetName(name));
    // This list holds a share, so the asset isn't unloaded before its other parts have arrived.
    if (asset && !asset->IsReady())
        _coming.push_back(asset);
    return asset;
}

bool AssetLibrary::IsAnyComing()
{
    std::erase_if(_coming, [](const Asset<AssetObject>& asset) { return !asset || asset->IsReady(); });
    return !_coming.empty();
}

Asset<AssetObject> AssetLibrary::LoadPath(Source& source, std::string_view path, AssetKind kind)
{
    const auto within = Within(source.Folder, path);
    // In a source with the folder "ui", "ui/a" is looked for as "a".
    const Bundle::Entry* entry = within ? FindEntry(source, *within, kind) : nullptr;
    return entry ? LoadEntry(source, *entry) : nullptr;
}

std::vector<Asset<AssetObject>> AssetLibrary::LoadBelow(Source& source, std::string_view folder, AssetKind kind)
{
    std::vector<Asset<AssetObject>> found;
    for (const Bundle::Entry& entry : source.From->Entries()) {
        const auto reader = _readers.find(entry.Ending);
        if (reader == _readers.end() || !Fits(kind, reader->second.Kind))
            continue;
        // Compared by the full path, with the source's folder in front. Deeper folders count as
        // well, and an empty folder takes in everything.
        if (!Within(folder, Join(source.Folder, entry.Path)))
            continue;
        if (Asset<AssetObject> asset = LoadEntry(source, entry))
            found.push_back(std::move(asset));
    }
    return found;
}

Asset<AssetObject> AssetLibrary::Load(std::string_view folder, std::string_view name, AssetKind kind)
{
    const std::string path = Join(folder, name);
    for (const auto& source : _builtIn) {
        if (Asset<AssetObject> asset = LoadPath(*source, path, kind))
            return asset;
    }
    return nullptr;
}

std::vector<Asset<AssetObject>> AssetLibrary::LoadAll(std::string_view folder, AssetKind kind)
{
    std::vector<Asset<AssetObject>> found;
    for (const auto& source : _builtIn) {
        // Unlike in Load, the same path in two sources gives two assets.
        for (Asset<AssetObject>& asset : LoadBelow(*source, folder, kind))
            found.push_back(std::move(asset));
    }
    return found;
}

std::shared_ptr<AssetOperation> AssetLibrary::Start(
    std::shared_ptr<Source> source, std::vector<const Bundle::Entry*> entries)
{
    const auto pending = std::make_shared<Pending>(*this, source);
    for (const Bundle::Entry* entry : entries) {
        const std::string name = FileName(*entry);
        const auto known = source->Loaded.find(name);
        // A part without a future, which Fetch passes over. It keeps its place, so results follow
        // the order of the entries.
        if (known != source->Loaded.end() && known->second)
            pending->Parts.push_back({ name, {}, known->second });
        else
            pending->Read(*entry, name, _readers.find(entry->Ending)->second.Read);
    }
    return pending;
}

std::shared_ptr<AssetOperation> AssetLibrary::LoadAsync(std::string_view folder, std::string_view name, AssetKind kind)
{
    const std::string path = Join(folder, name);
    for (const auto& source : _builtIn) {
        const auto within = Within(source->Folder, path);
        // The first source with a fitting entry decides. If that read fails, later sources aren't
        // asked, whereas Load would go on to them.
        if (const Bundle::Entry* entry = within ? FindEntry(*source, *within, kind) : nullptr)
            return Start(source, { entry });
    }
    // An operation without parts: its result is none, and it is done as soon as no picture is
    // coming.
    return Start(nullptr, {});
}

void AssetLibrary::OpenBundle(std::shared_ptr<const Bundle> bundle)
{
    // A bundle of the same name replaces the old one together with its list; assets held elsewhere
    // live on.
    if (bundle)
        _bundles.insert_or_assign(bundle->Name(), std::make_shared<Source>(Source { bundle, {} }));
}

void AssetLibrary::CloseBundle(std::string_view name, bool destroyAssets)
{
    const auto bundle = _bundles.find(name);
    if (bundle == _bundles.end())
        return;
    // Held here, since the erase may drop the last other share while Loaded is still needed below.
    const std::shared_ptr<Source> source = bundle->second;
    _bundles.erase(bundle);
    if (destroyAssets) {
        for (auto& [_, asset] : source->Loaded) {
            if (asset)
                asset->Destroy();
        }
    }
}

Asset<AssetObject> AssetLibrary::LoadFrom(std::string_view bundle, std::string_view name, AssetKind kind)
{
    const auto source = _bundles.find(bundle);
    return source == _bundles.end() ? nullptr : LoadPath(*source->second, name, kind);
}

std::vector<Asset<AssetObject>> AssetLibrary::LoadAllFrom(std::string_view bundle, AssetKind kind)
{
    const auto source = _bundles.find(bundle);
    return source == _bundles.end() ? std::vector<Asset<AssetObject>>() : LoadBelow(*source->second, {}, kind);
}

std::shared_ptr<AssetOperation> AssetLibrary::LoadFromAsync(
    std::string_view bundle, std::string_view name, AssetKind kind)
{
    const auto source = _bundles.find(bundle);
    // Looked up by the name as it stands, because opened bundles have no folder in front.
    const Bundle::Entry* entry = source == _bundles.end() ? nullptr : FindEntry(*source->second, name, kind);
    return entry ? Start(source->second, { entry }) : Start(nullptr, {});
}

std::shared_ptr<AssetOperation> AssetLibrary::LoadAllFromAsync(std::string_view bundle, AssetKind kind)
{
    const auto source = _bundles.find(bundle);
    if (source == _bundles.end())
        return Start(nullptr, {});
    std::vector<const Bundle::Entry*> entries;
    for (const Bundle::Entry& entry : source->second->From->Entries()) {
        const auto reader = _readers.find(entry.Ending);
        if (reader != _readers.end() && Fits(kind, reader->second.Kind))
            entries.push_back(&entry);
    }
    return Start(source->second, std::move(entries));
}

Asset<AssetObject> AssetLibrary::Find(std::string_view path, AssetKind kind)
{
    const size_t slash = path.rfind('/');
    if (slash != std::string_view::npos) {
        // Only the last slash splits: "a/b/c" asks the bundle "a/b" for "c", then the built-in
        // sources for the whole path.
        if (Asset<AssetObject> asset = LoadFrom(path.substr(0, slash), path.substr(slash + 1), kind))
            return asset;
    }
    return Load({}, path, kind);
}

Asset<AssetObject> AssetLibrary::FindScene(std::string_view name)
{
    const auto find = [&](Source& source) -> Asset<AssetObject> {
        for (const Bundle::Entry& entry : source.From->Entries()) {
            // Only the last part of the path is compared, in whatever folder it lies. Opened
            // bundles are asked first, so their scene hides a built-in one of the same name.
            if (entry.Ending == "scene.xml" && entry.Path.substr(entry.Path.rfind('/') + 1) == name)
                return LoadEntry(source, entry);
        }
        return nullptr;
    };
    for (const auto& [_, source] : _bundles) {
        if (Asset<AssetObject> scene = find(*source))
            return scene;
    }
    for (const auto& source : _builtIn) {
        if (Asset<AssetObject> scene = find(*source))
            return scene;
    }
    return nullptr;
}

std::vector<Asset<AssetObject>> AssetLibrary::Loaded(AssetKind kind) const
{
    std::vector<Asset<AssetObject>> all;
    const auto add = [&](const Source& source) {
        for (const auto& [_, asset] : source.Loaded) {
            // The result shares these assets, so CarryOutUnloading keeps them while it lives.
            if (asset && Fits(kind, asset->GetKind()))
                all.push_back(asset);
        }
    };
    for (const auto& source : _builtIn)
        add(*source);
    for (const auto& [_, source] : _bundles)
        add(*source);
    return all;
}

void AssetLibrary::CarryOutUnloading()
{
    if (!std::exchange(_unloadAsked, false))
        return;
    const Doing doing("unloads assets");
    IsAnyComing(); // lets go of what has arrived
    // What goes may have held others.
    const auto sweep = [](Source& source) {
        return std::erase_if(source.Loaded, [](const auto& one) {
            const AssetObject* asset = one.second.GetEvenDestroyed();
            // One holder means this list alone. A destroyed asset stays while others hold it, and
            // an empty place goes at once.
            return !asset || asset->HolderCount() == 1;
        });
    };
    // If A holds B and goes, B's count may fall from 2 to 1. When B was looked at before A, only
    // another pass removes it, so the loop ends after a pass that finds nothing.
    for (size_t gone = 1; gone > 0;) {
        gone = 0;
        for (const auto& source : _builtIn)
            gone += sweep(*source);
        for (const auto& [_, source] : _bundles)
            gone += sweep(*source);
    }
}

#include "game/core/ResMgr.h"

#include <thread>

#include "engine/assets/Files.h"
#include "engine/assets/Json.h"
#include "engine/core/Dict.h"
#include "engine/core/Game.h"
#include "engine/core/Text.h"
#include "engine/scene/Fields.h"
#include "game/core/Debug.h"

using engine::Archive;
using engine::Files;

namespace {

struct AssetBundleInfo {
    std::string file, assetBundleName;
};

// An action that runs once its archives are open.
struct Waiting {
    std::vector<std::string> archives;  // those that are still to be opened
    std::function<void()> action;
};

struct State {
    bool initialized = false, isGameAssetsReady = false;

    engine::Dict<std::string, std::string> folders;      // asset's name -> its folder among the program's own assets
    engine::Dict<std::string, AssetBundleInfo> entries;  // asset's name -> its file in an archive
    engine::ArchiveManifest manifest;
    bool isManifestDamaged = false;

    engine::Dict<std::string, engine::Ref<engine::Asset>> loaded;  // by the name that was asked for
    engine::Dict<std::string, std::shared_ptr<Archive>> open;
    engine::Dict<std::string, Archive::Opening> opening;
    std::vector<Waiting> waiting;

    std::string recordingUI;  // the panel for which opened archives are being recorded; empty: none
    engine::Dict<std::string, std::vector<std::string>> uiAssetBundleDict;  // panel -> the archives opened for it
};
engine::PerGame<State> S;

std::string InFolder(const std::string& file)
{
    return Files::Persistent(std::string(ResMgr::ASSET_BUNDLE_FOLDER) + "/" + file);
}

std::string Key(std::string_view name) { return std::string(name.substr(0, name.find('/'))); }

// Reads a list of assets up to its first empty line. Its lines are "name|folder" for the program's own assets and
// "name|file|archive" for those in archives.
void ReadList(std::string_view text, size_t fieldCount, const std::function<void(std::vector<std::string>&)>& read)
{
    for (const std::string& line : engine::text::Split(text, '\n')) {
        std::string_view trimmed = engine::text::Trim(line);
        if (trimmed.empty()) return;
        auto fields = engine::text::Split(trimmed, '|');
        if (fields.size() >= fieldCount) {
            read(fields);
        } else {
            Debug::LogErrorFormat("A line in a list of assets lacks fields: {0}", trimmed);
        }
    }
}

std::string ProgramText(const char* name)
{
    auto asset = engine::Resources::Load<engine::TextAsset>(name);
    return asset ? asset->text : "";
}

void LoadAssetBundleIni()
{
    auto add = [](std::vector<std::string>& fields) { S().entries[fields[0]] = {fields[1], fields[2]}; };
    ReadList(ProgramText("assetBundleIni"), 3, add);
    // An update's list names only the assets that it has changed. For those it overrides the program's list.
    auto text = Files::ReadText(InFolder("assetBundleIni.txt"));
    if (!text) return;
    Debug::Log("开始合并Resource目录下的assetBundleIni.txt");
    ReadList(*text, 3, add);
}

// Whether the archives in the player's folder belong to another version of the program. The launcher replaces them, but
// the stand-in server, which reads tables too, starts before the launcher.
bool AreOutdated()
{
    auto version = [](const std::string& list) {  // the first line of a versionInfo.txt
        const std::string text = Files::ReadText(list).value_or("");
        return text.substr(0, text.find_first_of("\r\n"));
    };
    const std::string kept = version(InFolder("versionInfo.txt"));
    const std::string own = version(Files::Packaged("versionInfo.txt"));
    return !kept.empty() && !own.empty() && kept != own;
}

// Without a manifest there are no archives, and all assets are the program's own.
void ReadArchives()
{
    S().entries.Clear();
    S().isManifestDamaged = false;
    if (AreOutdated()) return;
    auto text = Files::Read(InFolder("manifest.json"));
    if (!text) return;
    try {
        S().manifest = engine::ArchiveManifest(*text);
        LoadAssetBundleIni();
    } catch (const engine::JsonError& error) {
        S().isManifestDamaged = true;
        ResMgr::Event_LocalResInitFailed().Raise(error.what());
        Debug::LogErrorFormat("ResMgr Local res init failed:\n{0}", error.what());
    }
}

// The archive, preceded by those on which it depends.
std::vector<std::string> WithNeeded(const std::string& archive)
{
    auto all = S().manifest.Needs(archive);
    all.push_back(archive);
    return all;
}

void Keep(const std::string& name, std::shared_ptr<Archive> archive)
{
    if (!archive) return Debug::LogErrorFormat("加载AssetBundle:{0}出错", name);
    if (S().open.Contains(name)) return;  // LoadAssetBundle has opened it while it was being opened in the background
    S().open[name] = std::move(archive);
    if (!S().recordingUI.empty()) S().uiAssetBundleDict[S().recordingUI].push_back(name);
}

std::string GetAssetBundleFullName(const std::string& assetBundleName) { return InFolder(assetBundleName + ".zip"); }

std::shared_ptr<Archive> LoadAssetBundle(const std::string& assetBundleName)
{
    for (const std::string& name : WithNeeded(assetBundleName)) {
        if (!S().open.Contains(name)) Keep(name, Archive::Open(GetAssetBundleFullName(name)));
    }
    return S().open.Get(assetBundleName);
}

}  // namespace

void ResMgr::Init()
{
    State& s = S();
    if (!s.initialized) {
        s.initialized = true;
        ReadList(ProgramText("resIni"), 2, [&](auto& fields) { s.folders[fields[0]] = fields[1]; });
        ReadArchives();
    }
    Event_LocalResInitFinish().Raise();
}

void ResMgr::ReInit()
{
    for (auto& [name, archive] : S().open) archive->CloseKeepingLoaded();
    S().open.Clear();
    ReadArchives();
}

bool ResMgr::IsReplacement(std::string_view name)
{
    return S().isManifestDamaged || (S().entries.Contains(Key(name)) && Find(name, Source::Archives).path.empty());
}

bool ResMgr::IsLocalResInitialized() { return S().initialized; }

bool ResMgr::IsGameAssetsReady() { return S().isGameAssetsReady; }

void ResMgr::SetGameAssetsReady()
{
    S().isGameAssetsReady = true;
    Event_GameResReady().Raise();
}

ResMgr::Place ResMgr::Find(std::string_view name, Source source)
{
    if (!S().initialized) {
        Debug::LogWarning("ResMgr 有人在ResMgr Init执行前就调用了加载资源");
        Init();
    }
    const std::string key = Key(name);
    // When the archive is damaged or lacks the asset, the program's own one is used.
    if (const AssetBundleInfo* entry = source == Source::Program ? nullptr : S().entries.Find(key)) {
        std::string path = key == name ? entry->file : std::string(name);
        if (auto archive = LoadAssetBundle(entry->assetBundleName); archive && archive->Has(path))
            return {archive, path};
    }
    if (const std::string* folder = source == Source::Archives ? nullptr : S().folders.Find(key)) {
        return {nullptr, folder->empty() ? std::string(name) : *folder + "/" + std::string(name)};
    }
    constexpr const char* missing = "你要加载的资源不存在 资源名称：";
    switch (source) {
        case Source::Any:
            Debug::LogError(missing + std::string(name));
            break;
        case Source::Archives:
            Debug::Log("LoadAssetBundleOnly: " + (missing + std::string(name)));
            break;
        case Source::Program:
            Debug::Log("LoadResourcesOnly: " + (missing + std::string(name)));
            break;
    }
    return {};
}

void ResMgr::WhenOpen(std::string_view name, std::function<void()> action)
{
    std::vector<std::string> missing;
    if (const AssetBundleInfo* entry = S().entries.Find(Key(name))) {
        missing = WithNeeded(entry->assetBundleName);
        std::erase_if(missing, [](const std::string& archive) { return S().open.Contains(archive); });
    }
    if (missing.empty()) return action();
    S().waiting.push_back({std::move(missing), std::move(action)});
}

void ResMgr::SetCachedAsset(std::string_view name, engine::Asset* asset) { S().loaded[std::string(name)] = asset; }

engine::Asset* ResMgr::GetCachedAsset(const std::string& name) { return S().loaded.Get(name).Get(); }

std::shared_ptr<Archive> ResMgr::GetCachedAssetBundle(const std::string& assetBundleName)
{
    return S().open.Get(assetBundleName);
}

COMPONENT(ResMgr)

void ResMgr::Update()
{
    State& s = S();
    for (auto& [name, opening] : s.opening) {
        if (!opening.Done()) continue;
        Keep(name, opening.Take());
        for (Waiting& one : s.waiting) std::erase(one.archives, name);
        s.opening.Remove(name);
    }

    auto waiting = std::exchange(s.waiting, {});
    for (Waiting& one : waiting) {
        if (one.archives.empty()) {
            one.action();
            continue;
        }
        for (const std::string& name : one.archives) {
            bool isFree = s.opening.Size() < std::thread::hardware_concurrency();
            if (isFree && !s.opening.Contains(name))
                s.opening[name] = Archive::OpenInBackground(GetAssetBundleFullName(name));
        }
        s.waiting.push_back(std::move(one));
    }
}

void ResMgr::UnLoadAsset(const engine::Asset* asset)
{
    engine::Resources::Drop(asset);
    engine::Resources::DropUnused();
    for (auto& [name, archive] : S().open) {
        archive->Drop(asset);
        archive->DropUnused();
    }
}

void ResMgr::UnloadAsset(const std::string& name)
{
    if (const engine::Asset* asset = GetCachedAsset(name)) UnLoadAsset(asset);
}

void ResMgr::UnloadAssetBundle(const std::string& assetBundleName)
{
    if (auto open = S().open.Get(assetBundleName)) open->Close();
    S().open.Remove(assetBundleName);
}

void ResMgr::UnloadAssetBundleMemoryImage(const std::string& assetBundleName)
{
    auto open = S().open.Get(assetBundleName);
    if (!open) return Debug::LogWarning("你要卸载的资源不归ResMgr管，请自行卸载");
    open->CloseKeepingLoaded();
    S().open.Remove(assetBundleName);
}

void ResMgr::StartRecordUIAsset(const std::string& panel) { S().recordingUI = panel; }

void ResMgr::StopRecordUIAsset() { S().recordingUI.clear(); }

void ResMgr::UnloadUIAsset(const std::string& panel)
{
    for (const std::string& archive : S().uiAssetBundleDict.Get(panel)) UnloadAssetBundle(archive);
    S().uiAssetBundleDict.Remove(panel);
}

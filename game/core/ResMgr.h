#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/assets/Archive.h"
#include "engine/assets/Resources.h"
#include "engine/core/Event.h"
#include "engine/scene/Component.h"

// Loads assets by short names: from the archives in the player's folder, which updates replace, or else from the assets
// that came with the program. A name may be a path such as "MapData/Level/3": the lists of assets say which archive or
// folder contains "MapData", and the whole path selects the file in it.
class ResMgr : public engine::Component {
public:
    static constexpr std::string_view ASSET_BUNDLE_FOLDER =
        "AssetBundle";  // the folder of the archives, inside the player's folder

    static void Init();
    static void ReInit();  // after archives were replaced; assets loaded from the old ones stay valid
    // Whether the program's own asset, which may be older, replaces one from a damaged archive.
    static bool IsReplacement(std::string_view name);
    static bool IsLocalResInitialized();
    static inline engine::GameEvent<> Event_LocalResInitFinish;
    static inline engine::GameEvent<std::string> Event_LocalResInitFailed;
    static bool IsGameAssetsReady();  // whether updates have been checked and their archives are in use
    static void SetGameAssetsReady();
    static inline engine::GameEvent<> Event_GameResReady;

    // All three return null, with a line in the log, when there is no such asset. LoadAssetBundleOnly looks only in
    // archives, LoadResourcesOnly only among the program's own assets.
    template <class T>
    static std::shared_ptr<T> Load(std::string_view name)
    {
        return LoadFrom<T>(name, Source::Any);
    }
    template <class T>
    static std::shared_ptr<T> LoadAssetBundleOnly(std::string_view name)
    {
        return LoadFrom<T>(name, Source::Archives);
    }
    template <class T>
    static std::shared_ptr<T> LoadResourcesOnly(std::string_view name)
    {
        return LoadFrom<T>(name, Source::Program);
    }

    // Opens the asset's archives on other threads, then calls back on the main thread. When they are open already, it
    // calls back at once.
    template <class T>
    static void LoadAsync(std::string_view name, std::function<void(std::shared_ptr<T>)> callback)
    {
        WhenOpen(name, [name = std::string(name), callback = std::move(callback)] { callback(Load<T>(name)); });
    }

    // The asset that was last loaded by this name, or an archive that is open. Null when there is none.
    static engine::Asset* GetCachedAsset(const std::string& name);
    static std::shared_ptr<engine::Archive> GetCachedAssetBundle(const std::string& assetBundleName);

    static void UnLoadAsset(const engine::Asset* asset);
    static void UnloadAsset(const std::string& name);                              // does nothing unless it is loaded
    static void UnloadAssetBundle(const std::string& assetBundleName);             // drops what was loaded from it
    static void UnloadAssetBundleMemoryImage(const std::string& assetBundleName);  // keeps what was loaded from it

    // Archives that are opened between Start and Stop are recorded for the panel; UnloadUIAsset closes them.
    static void StartRecordUIAsset(const std::string& panel);
    static void StopRecordUIAsset();
    static void UnloadUIAsset(const std::string& panel);

    void Update() override;

private:
    enum class Source { Any, Archives, Program };
    struct Place {
        std::shared_ptr<engine::Archive> archive;  // null: one of the program's own assets
        std::string path;                          // empty: there is no such asset
    };

    static Place Find(std::string_view name, Source source);
    static void WhenOpen(std::string_view name, std::function<void()> action);
    static void SetCachedAsset(std::string_view name, engine::Asset* asset);

    template <class T>
    static std::shared_ptr<T> LoadFrom(std::string_view name, Source source)
    {
        const Place place = Find(name, source);
        if (place.path.empty()) return nullptr;
        auto asset = place.archive ? place.archive->Load<T>(place.path) : engine::Resources::Load<T>(place.path);
        SetCachedAsset(name, asset.get());
        return asset;
    }
};

#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/assets/Archive.h"
#include "engine/assets/Resources.h"
#include "engine/core/Event.h"
#include "engine/scene/Component.h"

// Every asset by its short name, wherever it lies: in an archive that an update has brought into the player's folder,
// or among what came with the program. In "MapData/Level/3" the first part is the name that the lists know, and the
// whole is what is loaded.
class ResMgr : public engine::Component {
public:
    static constexpr std::string_view Folder = "AssetBundle";  // of the archives, in the player's folder

    static void Init();
    static void ReInit();  // after archives have been replaced; what was loaded from the old ones stays
    static bool IsLocalResInitialized();
    static engine::Event<>& Event_LocalResInitFinish();
    static engine::Event<std::string>& Event_LocalResInitFailed();
    static bool IsGameAssetsReady();  // what an update has brought is in use
    static void SetGameAssetsReady();
    static engine::Event<>& Event_GameResReady();

    // Null, with a log line, when there is none.
    template <class T>
    static std::shared_ptr<T> Load(std::string_view name)
    {
        return LoadFrom<T>(Find(name, Source::Any));
    }
    template <class T>
    static std::shared_ptr<T> LoadAssetBundleOnly(std::string_view name)
    {
        return LoadFrom<T>(Find(name, Source::Archives));
    }
    template <class T>
    static std::shared_ptr<T> LoadResourcesOnly(std::string_view name)
    {
        return LoadFrom<T>(Find(name, Source::Program));
    }

    // Opens the archives that it takes on other threads, and calls back on the main one: at once when they are open.
    template <class T>
    static void LoadAsync(std::string_view name, std::function<void(std::shared_ptr<T>)> callback)
    {
        WhenOpen(name, [name = std::string(name), callback = std::move(callback)] { callback(Load<T>(name)); });
    }

    static void UnLoadAsset(const engine::Asset* asset);
    static void UnloadAssetBundle(const std::string& archive);             // with all that was loaded from it
    static void UnloadAssetBundleMemoryImage(const std::string& archive);  // without

    // What is opened between Start and Stop can be closed again with the panel.
    static void StartRecordUIAsset(const std::string& panel);
    static void StopRecordUIAsset();
    static void UnloadUIAsset(const std::string& panel);

    void Bind(engine::Binder& binder) override;
    void Update() override;

private:
    enum class Source { Any, Archives, Program };
    struct Place {
        std::shared_ptr<engine::Archive> archive;  // null: among what came with the program
        std::string path;                          // empty: nowhere
    };

    static Place Find(std::string_view name, Source source);
    static void WhenOpen(std::string_view name, std::function<void()> action);

    template <class T>
    static std::shared_ptr<T> LoadFrom(const Place& place)
    {
        if (place.path.empty()) return nullptr;
        return place.archive ? place.archive->Load<T>(place.path) : engine::Resources::Load<T>(place.path);
    }
};

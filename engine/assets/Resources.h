#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"

namespace engine {

// The assets that came with the program, by path and kind: Resources::Load<TextAsset>("tables/ShopDataTable"). An
// archive in the packaged folder, such as tables.zip, is read like a folder of its name; a loose file takes precedence
// over one in an archive. Each asset is loaded once for the whole process, not for each game.
class Resources {
public:
    template <class T>
    static std::shared_ptr<T> Load(std::string_view path)
    {
        return Shelf().Load<T>(path);
    }

    // All assets in a folder and its subfolders, in the order of their names.
    template <class T>
    static std::vector<std::shared_ptr<T>> LoadFolder(std::string_view folder)
    {
        std::vector<std::shared_ptr<T>> all;
        for (const std::string& name : List(folder)) {
            if (auto asset = Load<T>(name)) all.push_back(std::move(asset));
        }
        return all;
    }

    static std::vector<std::string> List(std::string_view folder);  // whole paths with extensions
    static std::optional<std::string> Read(std::string_view path) { return Shelf().Read(path); }
    static bool Exists(std::string_view path);

    static void Drop(const Asset* asset) { Shelf().Drop(asset); }
    static void DropUnused() { Shelf().DropUnused(); }

private:
    static AssetShelf& Shelf();
};

}  // namespace engine

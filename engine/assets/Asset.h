#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

#include "engine/core/Owner.h"

namespace engine {

// Something loaded by name: a text, a texture, a sound. It belongs to the AssetShelf that has loaded it. When the shelf
// drops an asset, every Ref to it becomes empty, but whatever shows the asset holds a shared_ptr and can go on showing
// it.
// To add a kind of asset, write a class that is made from its name and the bytes of its file:
//     explicit Texture(std::string name, std::string bytes);
class Asset : public Owner {
public:
    explicit Asset(std::string name) : name(std::move(name)) {}
    const std::string name;
};

// A text, or any bytes.
class TextAsset : public Asset {
public:
    TextAsset(std::string name, std::string bytes) : Asset(std::move(name)), text(std::move(bytes)) {}
    const std::string text;
};

// The assets that were loaded from one place, such as an archive. Each file is loaded only once for each kind of asset
// that is made from it.
class AssetShelf {
public:
    virtual ~AssetShelf();

    // Null when there is no such file, and also, with a log line, when its content is not of the kind T.
    template <class T>
    std::shared_ptr<T> Load(std::string_view name)
    {
        return std::static_pointer_cast<T>(Load(name, &kindOf<T>, [](std::string name, std::string bytes) {
            return std::shared_ptr<Asset>(std::make_shared<T>(std::move(name), std::move(bytes)));
        }));
    }

    void Drop(const Asset* asset);
    void DropUnused();  // drops the assets that no shared_ptr outside of this shelf holds
    void DropAll();

    // The bytes of a file; nullopt if there is none.
    virtual std::optional<std::string> Read(std::string_view name) = 0;

protected:
    // The name with its extension, which `name` may lack; "" when there is no such file.
    virtual std::string FullName(std::string_view name) = 0;
    void ForgetLoaded() { loaded.clear(); }  // unlike DropAll, leaves assets alive as long as a shared_ptr holds them

private:
    template <class T>
    static inline const char kindOf = 0;  // only its address matters: it identifies the kind T
    using Make = std::shared_ptr<Asset> (*)(std::string name, std::string bytes);
    std::shared_ptr<Asset> Load(std::string_view name, const char* kind, Make make);
    template <class F>
    void DropIf(F unwanted);

    std::map<std::pair<std::string, const char*>, std::shared_ptr<Asset>> loaded;  // by whole name and kind
};

}  // namespace engine

#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

#include "engine/core/Owner.h"

namespace engine {

// Something loaded by name: a text, a texture, a sound. It belongs to where it was loaded from. Dropping it there ends
// its life, so every Ref to it reads as empty; who shows it holds a shared_ptr and goes on showing it.
// A kind of asset is a class with a constructor from its name and the bytes of its file:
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

// What has been loaded from one place, each asset once for each kind.
class AssetShelf {
public:
    virtual ~AssetShelf();

    // Null when there is no such file, or when its content is none of that kind (then with a log line).
    template <class T>
    std::shared_ptr<T> Load(std::string_view name)
    {
        return std::static_pointer_cast<T>(Load(name, &kindOf<T>, [](std::string name, std::string bytes) {
            return std::shared_ptr<Asset>(std::make_shared<T>(std::move(name), std::move(bytes)));
        }));
    }

    void Drop(const Asset* asset);
    void DropUnused();  // all that nobody else holds by a shared_ptr
    void DropAll();

    // The bytes of a file, nothing when there is none.
    virtual std::optional<std::string> Read(std::string_view name) = 0;

protected:
    // The whole name behind one that may lack its extension, "" when there is no such file.
    virtual std::string FullName(std::string_view name) = 0;
    void Forget() { loaded.clear(); }  // leaves what was loaded to those who hold it

private:
    template <class T>
    static inline const char kindOf = 0;  // its address stands for the kind
    using Make = std::shared_ptr<Asset> (*)(std::string name, std::string bytes);
    std::shared_ptr<Asset> Load(std::string_view name, const char* kind, Make make);
    template <class F>
    void DropIf(F unwanted);

    std::map<std::pair<std::string, const char*>, std::shared_ptr<Asset>> loaded;  // by whole name and kind
};

}  // namespace engine

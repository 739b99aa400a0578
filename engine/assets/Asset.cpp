#include "engine/assets/Asset.h"

#include "engine/core/Log.h"

namespace engine {

AssetShelf::~AssetShelf() { DropAll(); }

std::shared_ptr<Asset> AssetShelf::Load(std::string_view name, const char* kind, Make make)
{
    std::string entry = FullName(name);
    if (entry.empty()) return nullptr;
    auto& asset = loaded[{entry, kind}];
    if (!asset) {
        auto bytes = Read(entry);
        // The name of an asset has no extension.
        size_t dot = entry.rfind('.');
        if (dot != entry.npos && entry.find('/', dot) == entry.npos) entry.resize(dot);
        Guard("loading " + entry, [&] {
            if (bytes) asset = make(entry, std::move(*bytes));
        });
    }
    return asset;
}

void AssetShelf::Drop(const Asset* asset)
{
    DropIf([asset](const auto& one) { return one.get() == asset; });
}

void AssetShelf::DropUnused()
{
    DropIf([](const auto& one) { return one.use_count() == 1; });
}

void AssetShelf::DropAll()
{
    DropIf([](const auto&) { return true; });
}

template <class F>
void AssetShelf::DropIf(F unwanted)
{
    std::erase_if(loaded, [&](const auto& entry) {
        const auto& [key, asset] = entry;
        if (!asset) return true;  // the file could not be loaded
        if (!unwanted(asset)) return false;
        asset->CancelAll();  // references to it become empty
        return true;
    });
}

}  // namespace engine

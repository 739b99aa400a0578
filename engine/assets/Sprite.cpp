#include "engine/assets/Sprite.h"

#include "engine/assets/Archive.h"
#include "engine/assets/Files.h"
#include "engine/assets/Json.h"
#include "engine/assets/NamedBox.h"
#include "engine/assets/Resources.h"
#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"

namespace engine {

// As the packer writes them.
struct PackedSprite {
    std::string name;
    int32_t atlas = 0;
    float x = 0, y = 0, w = 0, h = 0;
    std::vector<float> pivot{0.5, 0.5};
    std::vector<float> border{0, 0, 0, 0};
    float units = 64;
};
RECORD(PackedSprite, name, atlas, x, y, w, h, pivot, border, units)

struct PackedSprites {
    std::vector<PackedSprite> sprites;
};
RECORD(PackedSprites, sprites)

namespace {

using SpriteMap = std::map<std::string, std::shared_ptr<const Sprite>, std::less<>>;

struct State {
    SpriteMap added, missing;
};
PerGame<State> S;

// Reads atlas.json of an archive and the atlases it speaks of.
void ReadAtlases(std::string_view list, const std::function<std::shared_ptr<Texture>(int)>& load, SpriteMap& to)
{
    std::map<int, std::shared_ptr<Texture>> textures;
    for (PackedSprite& packed : FromJson<PackedSprites>(list).sprites) {
        auto [texture, first] = textures.try_emplace(packed.atlas);
        if (first) texture->second = load(packed.atlas);
        if (!texture->second) continue;
        packed.pivot.resize(2, 0.5f);
        packed.border.resize(4);
        auto sprite = std::make_shared<Sprite>();
        sprite->name = std::move(packed.name);
        sprite->texture = texture->second;
        sprite->region = {packed.x, packed.y, packed.w, packed.h};
        sprite->pivot = {packed.pivot[0], packed.pivot[1]};
        sprite->border = {packed.border[0], packed.border[1], packed.border[2], packed.border[3]};
        sprite->pixelsPerUnit = packed.units > 0 ? packed.units : 64;
        to[sprite->name] = std::move(sprite);
    }
}

// Read once for the whole process.
const SpriteMap& PackagedSprites()
{
    static std::map<std::string, SpriteMap> all;
    auto [found, first] = all.try_emplace(Files::Packaged());
    SpriteMap& sprites = found->second;
    if (first) {
        auto load = [](int atlas) { return Resources::Load<Texture>(Format("sprites/atlas_{0}", atlas)); };
        Guard("reading sprites/atlas.json", [&] {
            if (auto list = Resources::Load<TextAsset>("sprites/atlas.json"))
                ReadAtlases(list->text, load, sprites);
        });
    }
    return sprites;
}

const std::shared_ptr<const Sprite>* Look(std::string_view name)
{
    if (auto found = S().added.find(name); found != S().added.end()) return &found->second;
    const SpriteMap& packaged = PackagedSprites();
    auto found = packaged.find(name);
    return found == packaged.end() ? nullptr : &found->second;
}

}  // namespace

std::shared_ptr<const Sprite> Sprites::Find(std::string_view name)
{
    if (auto* found = Look(name)) return *found;
    auto& missing = S().missing[std::string(name)];
    if (!missing) {
        Log::Warning(Format("There is no sprite \"{0}\"; a box with its name stands in", name));
        auto box = std::make_shared<Sprite>();
        box->name = name;
        box->texture = std::make_shared<Texture>(box->name, NamedBox(name));
        box->region = {0, 0, float(box->texture->Width()), float(box->texture->Height())};
        missing = std::move(box);
    }
    return missing;
}

bool Sprites::Exists(std::string_view name) { return Look(name) != nullptr; }

std::vector<std::string> Sprites::Names()
{
    std::vector<std::string> names;
    for (const auto& [name, sprite] : PackagedSprites()) names.push_back(name);
    for (const auto& [name, sprite] : S().added) {
        if (!PackagedSprites().contains(name)) names.push_back(name);
    }
    return names;
}

void Sprites::DecodeAhead()
{
    for (const auto& [name, sprite] : PackagedSprites()) sprite->texture->DecodeAhead();
}

void Sprites::Add(Sprite sprite)
{
    auto& place = S().added[sprite.name];
    place = std::make_shared<Sprite>(std::move(sprite));
}

bool Sprites::AddArchive(const std::string& path)
{
    auto archive = Archive::Open(path);
    auto list = archive ? archive->Read("atlas.json") : std::nullopt;
    if (!list) return false;
    auto load = [&](int atlas) { return archive->Load<Texture>(Format("atlas_{0}", atlas)); };
    bool read = Guard("reading the sprites of " + path, [&] { ReadAtlases(*list, load, S().added); });
    archive->CloseKeepingLoaded();
    return read;
}

}  // namespace engine

#include "engine/assets/Sprite.h"

#include "engine/assets/Archive.h"
#include "engine/assets/Files.h"
#include "engine/assets/Json.h"
#include "engine/assets/Resources.h"
#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"

namespace engine {

// A sprite as the packer writes it into atlas.json.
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

using SpriteMap = std::map<std::string, std::shared_ptr<Sprite>, std::less<>>;

struct State {
    SpriteMap added, missing;
};
PerGame<State> S;

bool decodesAhead = false;

// Makes a sprite that still lacks its texture.
std::shared_ptr<Sprite> MakeSprite(PackedSprite& packed)
{
    packed.pivot.resize(2, 0.5f);
    packed.border.resize(4);
    auto sprite = std::make_shared<Sprite>();
    sprite->name = std::move(packed.name);
    sprite->region = {packed.x, packed.y, packed.w, packed.h};
    sprite->pivot = {packed.pivot[0], packed.pivot[1]};
    sprite->border = {packed.border[0], packed.border[1], packed.border[2], packed.border[3]};
    sprite->pixelsPerUnit = packed.units > 0 ? packed.units : 64;
    return sprite;
}

std::string AtlasName(int32_t atlas) { return Format("atlas_{0}", atlas); }

// A sprite that came with the program. Its atlas is read when one of the atlas's sprites is first looked up.
struct Packaged {
    std::shared_ptr<Sprite> sprite;
    int32_t atlas;
};
using PackagedMap = std::map<std::string, Packaged, std::less<>>;

// The sprites that came with the program. Their list is read once for the whole process.
PackagedMap& PackagedSprites()
{
    static std::map<std::string, PackagedMap> all;
    auto [found, first] = all.try_emplace(Files::Packaged());
    PackagedMap& sprites = found->second;
    if (first) {
        Guard("reading sprites/atlas.json", [&] {
            auto list = Resources::Load<TextAsset>("sprites/atlas.json");
            if (!list) return;
            for (PackedSprite& packed : FromJson<PackedSprites>(list->text).sprites) {
                auto sprite = MakeSprite(packed);
                sprites[sprite->name] = {sprite, packed.atlas};
            }
        });
    }
    return sprites;
}

std::shared_ptr<const Sprite> Find(std::string_view name)
{
    if (auto found = S().added.find(name); found != S().added.end()) return found->second;
    auto found = PackagedSprites().find(name);
    if (found == PackagedSprites().end()) return nullptr;
    auto& [sprite, atlas] = found->second;
    if (sprite->texture) return sprite;
    const std::string path = "sprites/" + AtlasName(atlas);
    sprite->texture = Resources::Load<Texture>(path);
    if (!sprite->texture) return nullptr;
    sprite->texture->ReadAgainBy([path] { return Resources::Read(path); });
    if (decodesAhead) sprite->texture->DecodeAhead();
    return sprite;
}

}  // namespace

std::shared_ptr<const Sprite> Sprites::Get(std::string_view name)
{
    if (auto found = Find(name)) return found;
    auto& missing = S().missing[std::string(name)];
    if (!missing) {
        Log::Warning(Format("未找到Sprite:{0}对应的Atlas（忘了生成SpriteAtlasIni ?)", name));
        missing = std::make_shared<Sprite>();
        missing->name = name;
        missing->texture = std::make_shared<Texture>(missing->name, Picture(1, 1));
        missing->region = {0, 0, 1, 1};
    }
    return missing;
}

bool Sprites::Exists(std::string_view name) { return S().added.contains(name) || PackagedSprites().contains(name); }

std::vector<std::string> Sprites::Names()
{
    std::vector<std::string> names;
    for (const auto& [name, sprite] : PackagedSprites()) names.push_back(name);
    for (const auto& [name, sprite] : S().added) {
        if (!PackagedSprites().contains(name)) names.push_back(name);
    }
    return names;
}

// Decodes only the atlases of sprites that are looked up, not all of them, because most screens need only a few.
void Sprites::EnableDecodeAhead() { decodesAhead = true; }

void Sprites::Add(Sprite sprite)
{
    auto& added = S().added[sprite.name];
    if (!added) added = std::make_shared<Sprite>();
    *added = std::move(sprite);  // objects that show the earlier added sprite now show the new one
}

bool Sprites::AddArchive(const std::string& path)
{
    auto archive = Archive::Open(path);
    auto list = archive ? archive->Read("atlas.json") : std::nullopt;
    if (!list) return false;
    bool read = Guard("reading the sprites of " + path, [&] {
        for (PackedSprite& packed : FromJson<PackedSprites>(*list).sprites) {
            auto texture = archive->Load<Texture>(AtlasName(packed.atlas));
            if (!texture) continue;
            Sprite sprite = *MakeSprite(packed);
            sprite.texture = texture;
            Add(std::move(sprite));
        }
    });
    archive->CloseKeepingLoaded();
    return read;
}

}  // namespace engine

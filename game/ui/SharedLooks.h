#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "engine/core/Math.h"

namespace engine {
class Node;
struct Look;
struct Sprite;
}  // namespace engine

enum class LanguageTypeEnum : int32_t;

// What a creature does best.
enum class MonsterType : int32_t { None, Normal, Harvester, Builder, Attacker, Defender };

// Sprites, texts and colours that are the same in every panel: those of rarities, objects, dragons, players and
// alliances.
class SharedLooks {
public:
    using SpritePtr = std::shared_ptr<const engine::Sprite>;

    // Rarities go from 1 (common) to 7 (ancient). An object without a rarity (0) looks common.
    static std::string RarityToString(int32_t rarity);
    static engine::Color RarityToColor(int32_t rarity);
    static engine::Color RarityToOutlineColor(int32_t rarity);
    static SpritePtr GetMapobjectQualityIcon(int32_t quality);

    static SpritePtr GetMapObejctSprite(const std::string& name);
    static SpritePtr GetMonsterAvatar(int32_t id);
    static std::string MonsterTypeString(MonsterType type);
    static SpritePtr MonsterTypeSprite(MonsterType type);  // null for a number that is no type

    static SpritePtr GetVipSprite(int32_t vip);
    static SpritePtr GetLeagueIcon(int32_t icon);  // -1: the icon for players without an alliance
    static SpritePtr GetCountryIcon(LanguageTypeEnum type);
    static SpritePtr GetCurrentCountryIcon();  // that of the language in use

    // Things that cannot be used now are grey. GetGreyMaterial is for the `look` of an engine::Drawing;
    // ChangeALLTextMaterial sets it on, or removes it from, all visible images below a node.
    static std::shared_ptr<const engine::Look> GetGreyMaterial();
    static void ChangeALLTextMaterial(const engine::Node* node, bool grey);
};

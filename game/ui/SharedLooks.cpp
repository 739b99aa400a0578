#include "game/ui/SharedLooks.h"

#include "engine/Names.h"
#include "game/core/Debug.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

using SpritePtr = SharedLooks::SpritePtr;

namespace {

constexpr int rarities = 7;
constexpr Color RARITY_COLOR_ARRAY[rarities] = {Color::Hex(0xD3C4AD), Color::Hex(0x50A564), Color::Hex(0x5198E2),
                                                Color::Hex(0xFFE062), Color::Hex(0xFC892C), Color::Hex(0x7759BB),
                                                Color::Hex(0xD800CB)};
constexpr Color RARITY_OUTLINE_COLOR_ARRAY[rarities] = {
    Color::Hex(0x786952), Color::Hex(0x275A33), Color::Hex(0x3B5489), Color::Hex(0xA06F1A),
    Color::Hex(0x9F581E), Color::Hex(0x493578), Color::Hex(0x7D0B76)};

Color ColorOf(const Color (&colors)[rarities], int32_t rarity, std::string_view error)
{
    if (rarity >= 0 && rarity <= rarities) return colors[std::max(rarity - 1, 0)];
    Debug::LogErrorFormat(error, rarity);
    return {0, 0, 0, 1};
}

constexpr int32_t allRoles = 23500008, allRound = 23500009, defender = 23500010, attacker = 23500011,
                  harvester = 23500012, builder = 23500013;
constexpr int32_t commonRarity = 23400002;  // "Common"; the texts of the higher rarities follow

struct Role {
    int32_t text;
    const char* sprite;
};
// In the order of MonsterType.
constexpr Role roles[] = {{allRoles, "monster_both"}, {allRound, "monster_equal"},  {harvester, "monster_collect"},
                          {builder, "monster_build"}, {attacker, "monster_attack"}, {defender, "monster_defend"}};

const Role* RoleOf(MonsterType type) { return size_t(type) < std::size(roles) ? &roles[size_t(type)] : nullptr; }

}  // namespace

// ---- rarity

std::string SharedLooks::RarityToString(int32_t rarity)
{
    return L10NMgr::GetText(commonRarity + std::max(rarity - 1, 0));
}

Color SharedLooks::RarityToColor(int32_t rarity)
{
    return ColorOf(RARITY_COLOR_ARRAY, rarity, "Rarity:{0} has no correspond color");
}

Color SharedLooks::RarityToOutlineColor(int32_t rarity)
{
    return ColorOf(RARITY_OUTLINE_COLOR_ARRAY, rarity, "Rarity:{0} has no correspond outline color");
}

SpritePtr SharedLooks::GetMapobjectQualityIcon(int32_t quality)
{
    // An object without a rarity counts as common, as in RarityToString.
    return UISpriteAtlasMgr::LoadSprite(Format("icon_quality_{0}", std::max(quality, 1)), AtlasDef::BaseCamp);
}

// ---- objects and creatures

SpritePtr SharedLooks::GetMapObejctSprite(const std::string& name) { return UISpriteAtlasMgr::LoadSprite(name); }

SpritePtr SharedLooks::GetMonsterAvatar(int32_t id)
{
    std::string portrait = Format("{0}_01", id), object = Format("{0}", id);
    if (UISpriteAtlasMgr::HasSprite(portrait, AtlasDef::CreatureAvatar)) {
        return UISpriteAtlasMgr::LoadSprite(portrait, AtlasDef::CreatureAvatar);
    }
    return UISpriteAtlasMgr::LoadSprite(UISpriteAtlasMgr::HasSprite(object) ? object : "tempObject");
}

std::string SharedLooks::MonsterTypeString(MonsterType type)
{
    const Role* role = RoleOf(type);
    return L10NMgr::GetText(role ? role->text : roles[0].text);
}

SpritePtr SharedLooks::MonsterTypeSprite(MonsterType type)
{
    const Role* role = RoleOf(type);
    return role ? UISpriteAtlasMgr::LoadSprite(role->sprite, AtlasDef::MapObjectMsg) : nullptr;
}

// ---- players and alliances

SpritePtr SharedLooks::GetVipSprite(int32_t vip)
{
    return UISpriteAtlasMgr::LoadSprite(Format("vip_{0}", vip), AtlasDef::BaseCamp);
}

SpritePtr SharedLooks::GetLeagueIcon(int32_t icon)
{
    if (icon == -1) return UISpriteAtlasMgr::LoadSprite("not_in_league", "Leaderboard");
    return UISpriteAtlasMgr::LoadSprite(Format("league_{0}", icon), AtlasDef::LeagueUI);
}

SpritePtr SharedLooks::GetCountryIcon(LanguageTypeEnum type)
{
    const std::string* name = EnumNamesOf(type).Find(int64_t(type));
    return name ? UISpriteAtlasMgr::LoadSprite(*name) : nullptr;
}

SpritePtr SharedLooks::GetCurrentCountryIcon() { return GetCountryIcon(L10NMgr::GetGameLanguageType()); }

// ---- grey

std::shared_ptr<const engine::Look> SharedLooks::GetGreyMaterial()
{
    static const auto grey = std::make_shared<const engine::Look>(engine::Look{"grey", {}});
    return grey;
}

void SharedLooks::ChangeALLTextMaterial(const Node* node, bool grey)
{
    for (Image* image : node->GetAllWithin<Image>(Node::Hidden::Skip)) image->look = grey ? GetGreyMaterial() : nullptr;
}

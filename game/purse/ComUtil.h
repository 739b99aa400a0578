#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "game/purse/CommonRewardData.h"

namespace engine {
class Label;
struct Sprite;
}  // namespace engine
enum class GetObjectUIType;

// What players own as a number and not as things on the map. Rewards and costs name it by these ids, or map objects by
// theirs.
struct DirectModificationDataID {
    enum : int32_t {
        Gold = 1,
        Stone,
        Gem,
        Exp,
        Trophy,
        VIPExp,
        ActivityScore,
        ActivityTicket,
        EvolutionaryMaterial,
        Chip,
        BigSceneActivityScore,
        ExchangeActivityScore,
        UnionCurrency,
        QitianleActivePoint = 15,
    };
    static bool Has(int32_t id);
};

// How rewards come.
struct Giving {
    bool isShown = false;                    // in a popup that the player confirms
    bool isReported = false;                 // otherwise the server has booked them itself
    bool isHaul = false;                     // from a raid
    bool isPaid = false;                     // whole, whatever the storehouses have room for
    std::optional<engine::Vec3> place = {};  // of the loot ball, which otherwise appears in view
    GetObjectUIType look = {};               // of the popup
};

// Gives rewards and checks costs, wherever each of the player's resources is kept.
class ComUtil {
public:
    // Objects come home in a loot ball.
    static void AddPlayerData(const std::vector<CommonRewardData>& data, Giving how = {});

    static void ChangeDirectModificationData(int32_t id, int32_t amount);
    static int32_t GetDirectModificationDataCount(int32_t id);
    static bool JugeDirectModificationEnough(int32_t id, int32_t amount);
    // Leaves out what is no resource, or none at the moment. No costs at all are never enough.
    static bool JugeDirectModificationListEnough(const std::vector<CommonRewardData>& costs);

    static std::shared_ptr<const engine::Sprite> GetSprite(int32_t id);             // of a resource or an object
    static std::shared_ptr<const engine::Sprite> GetSprite(std::string_view name);  // or such an id as text
    static void SetCurrencyCount(int32_t id, int32_t showCount,
                                 engine::Label* price);  // on a gold button; red when it is too much
    static void ShowPrice(int32_t type, int32_t price, engine::Label* label);  // the same with the currency's icon
    static std::string PriceText(int32_t type, int32_t price);                 // as in a text, "free" for nothing
    static std::string GetCurrencyExpression(int32_t type);                    // its icon within a text
    static void ShowTimeText(engine::Label* label, int32_t time);              // how long ago that was

    static constexpr engine::Color Currency_Enough_Color = engine::Color::Hex(0xF2F3E4);
    static constexpr engine::Color Currency_Insufficient_Color = engine::Color::Hex(0xED4671);

    // Pictures within texts.
    static constexpr std::string_view Expression_AP = "<sprite name=icon_ap>";
    static constexpr std::string_view Expression_Gem = "<sprite name=icon_diamond>";
    static constexpr std::string_view Expression_Gold = "<sprite name=icon_coin>";
    static constexpr std::string_view Expression_Stone = "<sprite name=icon_stone>";
    static constexpr std::string_view Expression_Warning_1 = "<sprite name=icon_warning_1>";
    static constexpr std::string_view Expression_Warning = "<sprite name=tip_icon>";
    static constexpr std::string_view Expression_Horn = "<sprite name=announcements_icon>";
    static constexpr std::string_view Expression_Change = "<sprite name=icon_change>";
    static constexpr std::string_view Expression_Flash = "<sprite name=flash_star>";
    static constexpr std::string_view Expression_Star = "<sprite name=icon_star_2_filled>";
    static constexpr std::string_view Expression_Refresh = "<sprite name=icon_refresh>";
};

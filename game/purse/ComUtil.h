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
class MapObject;
enum class GetObjectUIType;

// Ids of the currencies and points that a player owns. Rewards and costs may hold these ids and those of map objects.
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
    static bool Has(int32_t id);  // also true for currencies that stand only in VariableDataTable
};

// How ComUtil::AddPlayerData gives rewards.
struct Giving {
    bool isShown = false;      // in a popup that the player confirms
    bool tellsServer = false;  // off where the server has already booked the rewards
    bool isHaul = false;       // the rewards are the loot of a raid; matters to analytics only
    bool isPaid = false;       // the player has bought the rewards, so currencies may exceed their ceiling
    std::optional<engine::Vec3> place = {};  // where the loot ball appears; by default in the middle of the screen
    GetObjectUIType look = {};               // title, words and buttons of the popup
};

// How a price is written: its style and colour while the player can pay it, and its colour while he cannot.
struct PriceLook {
    std::string_view style;
    engine::Color enough, tooDear;

    void Show(engine::Label& price, bool canPay) const;  // leaves the label's text alone
    const engine::Color& ColorFor(bool canPay) const { return canPay ? enough : tooDear; }

    // By where the price stands.
    static const PriceLook GoldButton, GreenButton, TintedButton, Raid, Shop, VIPShop, Market, Exchange;
};

// Gives rewards, and checks and shows prices, in any currency.
class ComUtil {
public:
    // Adds the currencies at once. Map objects arrive on the player's island, all in one loot ball.
    static void AddPlayerData(const std::vector<CommonRewardData>& data, Giving how = {});
    // Shows the player where a new object lies, once he sees the map. Null: it is not on this map.
    static void ShowPlaceOf(MapObject* object);

    static void ChangeDirectModificationData(int32_t id, int32_t amount);
    static int32_t GetDirectModificationDataCount(int32_t id);
    static bool JugeDirectModificationEnough(int32_t id, int32_t amount);
    // Whether the player can pay all costs; false for an empty list. Ignores map objects, and currencies that do not
    // exist at the moment, such as a festival's tickets when there is no festival.
    static bool JugeDirectModificationListEnough(const std::vector<CommonRewardData>& costs);

    static std::shared_ptr<const engine::Sprite> GetSprite(int32_t id);  // the icon of a currency or a map object
    static std::shared_ptr<const engine::Sprite> GetSprite(std::string_view name);  // name: a sprite, or an id as text
    // Colours a price by whether the player can pay showCount. Leaves the label's text alone.
    static void SetCurrencyCount(int32_t id, int32_t showCount, engine::Label* price,
                                 const PriceLook& look = PriceLook::GoldButton);
    // Shows PriceText, coloured in the same way.
    static void ShowPrice(int32_t type, int32_t price, engine::Label* label,
                          const PriceLook& look = PriceLook::GoldButton);
    static std::string PriceText(int32_t type, int32_t price);  // the currency's icon and the number; "Free" for 0
    static std::string GetCurrencyExpression(int32_t type);     // markup for the currency's icon; empty if it has none
    // Shows how long ago a moment was, such as "5 min ago". The moment is in seconds of TimerMgr::GetSeconds().
    static void ShowTimeText(engine::Label* label, int64_t time);

    static constexpr engine::Color Currency_Enough_Color = engine::Color::Hex(0xF2F3E4);
    static constexpr engine::Color Currency_Insufficient_Color = engine::Color::Hex(0xED4671);

    // Markup for icons within texts.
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

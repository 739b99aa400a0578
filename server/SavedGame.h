#pragma once
#include <cstdint>
#include <string_view>

namespace google::protobuf {
template <class T>
class RepeatedPtrField;
}
namespace GameProto {
class Camp_data;
class Common_item;
class Login_data;
}  // namespace GameProto

// What the server keeps of one player, and what becomes of it when the client reports what has happened there.
class SavedGame {
public:
    static GameProto::Login_data New(const GameProto::Camp_data& island);
    static void BeginTasks(GameProto::Login_data& game);     // each chain on the island, for whoever has none
    static void BeginHandbook(GameProto::Login_data& game);  // with what lies on living land, for whoever has nothing

    // Currencies are added, objects come in one loot ball.
    static void Give(GameProto::Login_data& game,
                     const google::protobuf::RepeatedPtrField<GameProto::Common_item>& rewards);

    // Some of a currency, experience or VIP points, by its MATERIAL_TYPE.
    static void AddMaterial(GameProto::Login_data& game, int32_t type, int64_t count);

    // Whether this kind of message changes anything in the saved game.
    static bool Concerns(int32_t cmd);
    // False when the report cannot be read.
    static bool Apply(GameProto::Login_data& game, int32_t cmd, std::string_view report);

    // What a PurchaseData row promises.
    static void AddPaidGoods(GameProto::Login_data& game, int32_t purchase);
    // The land that comes with the first purchase of all. False when the player has it.
    static bool OpenFirstPaidArea(GameProto::Login_data& game);
};

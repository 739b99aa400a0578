#pragma once

namespace google::protobuf {
template <class T>
class RepeatedPtrField;
}
namespace GameProto {
class Camp_data;
class Common_item;
class Login_data;
class Shop_list_data;
enum Shop_type : int;
}  // namespace GameProto

// The saved game of one player: creates it, and changes it in ways that several subjects need.
class SavedGame {
public:
    static GameProto::Login_data New(const GameProto::Camp_data& island);
    static void BeginTasks(GameProto::Login_data& game);  // gives a player without tasks the first task of each chain
    static void BeginHandbook(GameProto::Login_data& game);  // fills an empty handbook with what lies on living land
    // Brings what has changed on the map since the island was begun: all that lies under the clouds, and life to opened
    // land that was dead then.
    static void UpdateLand(GameProto::Login_data& game, const GameProto::Camp_data& map);

    // Adds currencies to the purse, beyond its limits only if they were paid for. Objects come in one loot ball.
    static void Give(GameProto::Login_data& game,
                     const google::protobuf::RepeatedPtrField<GameProto::Common_item>& rewards, bool isPaid = false);

    static GameProto::Shop_list_data& ShopOf(GameProto::Login_data& game, GameProto::Shop_type type);
};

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

// What the server keeps of one player: how it begins, and what several subjects do to it.
class SavedGame {
public:
    static GameProto::Login_data New(const GameProto::Camp_data& island);
    static void BeginTasks(GameProto::Login_data& game);     // each chain on the island, for whoever has none
    static void BeginHandbook(GameProto::Login_data& game);  // with what lies on living land, for whoever has nothing

    // Currencies are added, whole when they were paid for; objects come in one loot ball.
    static void Give(GameProto::Login_data& game,
                     const google::protobuf::RepeatedPtrField<GameProto::Common_item>& rewards, bool isPaid = false);

    static GameProto::Shop_list_data& ShopOf(GameProto::Login_data& game, GameProto::Shop_type type);
};

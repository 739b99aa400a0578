#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "game/features/vip-tasks/VIPShop.h"

namespace GameProto {
class Login_data;
}

// What the player's VIP level is worth. The level itself belongs to PlayerData, and each privilege is applied where it
// counts; here they are told in words, and the gifts of each level, which the server holds ready, arrive on the island.
class VIPModel : public VIPShop {
public:
    static void RegistrationEvent();
    static void InitDataFromServer();
    static bool IsShopAsked();  // the server has yet to say what the shop holds

    static int32_t MaxVipLevel();

    // What a level gives more than none at all.
    struct PrivilegeGiftData {
        int32_t id = 0;  // a map object
        int32_t mount = 0;
    };
    static std::vector<std::string> VIPPrivilegeDesList(int32_t vipLevel);
    static std::vector<PrivilegeGiftData> VIPPrivilegeGiftList(int32_t vipLevel);

    static engine::Event<>& Event_LevelChange();

private:
    static void RequestMsgIDFinish(const GameProto::Login_data& reply);
    static void VIPLevelChange();
};

#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "game/features/vip/VIPShop.h"

namespace GameProto {
class Login_data;
}

// The privileges and gifts of VIP levels. The level itself belongs to PlayerData, and each privilege is applied by the
// feature that it concerns. This model describes the privileges, and puts the gifts of a new level, which the server
// holds ready, onto the island.
class VIPModel : public VIPShop {
public:
    static void RegistrationEvent();
    static void InitDataFromServer();
    static bool IsShopAsked();  // whether the request for the VIP shop's goods still waits for its answer

    static int32_t MaxVipLevel();

    // What a level gives beyond level 0: privileges as texts, and gifts.
    struct PrivilegeGiftData {
        int32_t id = 0;  // a map object
        int32_t mount = 0;
    };
    static std::vector<std::string> VIPPrivilegeDesList(int32_t vipLevel);
    static std::vector<PrivilegeGiftData> VIPPrivilegeGiftList(int32_t vipLevel);

    static inline engine::GameEvent<> Event_LevelChange;

private:
    static void RequestMsgIDFinish(const GameProto::Login_data& reply);
    static void VIPLevelChange();
};

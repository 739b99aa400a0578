#pragma once
#include "engine/assets/Record.h"

namespace GameProto {
enum Platform_type : int;
const engine::EnumNames& EnumNamesOf(Platform_type);
}  // namespace GameProto

// The account of this device, as the login model uses it and the preferences keep it between two starts.
struct AccountData {
    int32_t userID = 0;  // 0 until the server has answered
    GameProto::Platform_type type{};
    std::string account;  // a guest's name and password, made by the server
    std::string password;
    std::string platformUID;  // on the outside platform
    std::string version;      // of the game at the last login
    std::string remarks;      // the device at the last login
    std::string mailAddress;
    std::string thirdPartyAvatar;
    std::string Birthday;  // yyyyMMdd, empty until the holder's identity has been verified
    std::string UserName;
    int32_t MothlyRecharge = 0;  // yuan in this month
    bool isTyped = false;        // the player has entered name and password himself

    bool HaveEmail() const { return !mailAddress.empty(); }
    bool IsGuest() const;
    bool operator==(const AccountData&) const = default;
};
RECORD(AccountData, userID, type, account, password, platformUID, version, remarks, mailAddress, thirdPartyAvatar,
       Birthday, UserName, MothlyRecharge, isTyped)

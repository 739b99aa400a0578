#pragma once
#include "engine/assets/Record.h"

namespace GameProto {
enum Platform_type : int;
const engine::EnumNames& EnumNamesOf(Platform_type);
}  // namespace GameProto

// An account with which this device logs in. PlayerProfile keeps it from one start to the next.
struct AccountData {
    int32_t userID = 0;  // 0 until the server has answered
    GameProto::Platform_type type{};
    std::string account;  // a guest's name and password, made by the server
    std::string password;
    std::string platformUID;  // the player's id at an outside sign-in service
    std::string version;      // the game's version at the last login
    std::string remarks;      // describes the device at the last login
    std::string mailAddress;
    std::string thirdPartyAvatar;
    std::string Birthday;  // yyyyMMdd, empty until the holder's identity has been verified
    std::string UserName;
    int32_t MothlyRecharge = 0;  // yuan that the player has paid this month

    bool HaveEmail() const { return !mailAddress.empty(); }
    bool IsGuest() const;
    bool operator==(const AccountData&) const = default;
};
RECORD(AccountData, userID, type, account, password, platformUID, version, remarks, mailAddress, thirdPartyAvatar,
       Birthday, UserName, MothlyRecharge)

// The account with which the player logs in or plays.
AccountData& UserAccount();

// The account with which the player has signed in at an outside platform.
struct ThirdpartyAuthorizeData {
    std::string id, url, name;  // url: the address of the player's picture
};
RECORD(ThirdpartyAuthorizeData, id, url, name)

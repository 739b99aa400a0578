#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/Event.h"

namespace GameProto {
class Avatar_data;
}

struct ThirdpartyAuthorizeData;

// An avatar or a frame around it, and how far the player is from wearing it.
struct AvatarData {
    int32_t id = 0;
    bool isAvatar = true;
    int32_t unlockType = 0;  // a UserInforModel::UnlockType
    int32_t targetID = 0;    // what it is about; its description may name it
    int32_t needCount = 0;
    int32_t describeID = 0;
    int32_t currentCount = 0;
    bool isUnlocked = false;
    bool isNew = false;  // its lock has yet to open before the player's eyes
};

// Which faces and frames the player may wear, and what earns the others. What is worn stands in PlayerData.
class UserInforModel {
public:
    enum UnlockType : int32_t {
        Unlock_Default = 1,
        Unlock_CompleteGuide,
        Unlock_JoinLeague,
        Unlock_Level,
        Unlock_Handbook,  // of a map object
        Unlock_VIP,
        Unlock_FightingRank,
        Unlock_TaskRank,
        Unlock_HandbookRank,
        Unlock_LevelRank,
        Unlock_FriendCount,  // only the server counts these
        Unlock_TaskStartCount,
        Unlock_TrophyCount,
        Unlock_ThirdParty = 99,  // shows the picture of the player's outside account
    };

    static void LoadGameDataFromServer(const GameProto::Avatar_data& serverData);
    static void LoadGameDataFromCache();
    static void SaveAvatarData();  // a step of the full save

    using List = std::vector<std::shared_ptr<AvatarData>>;
    static List HeadList();  // without pictures of outside accounts that are not the player's
    static const List& FrameList();
    static std::shared_ptr<AvatarData> GetOneAvatarData(int32_t avatarID);  // null for an unknown one
    static std::shared_ptr<AvatarData> GetOneFrameData(int32_t frameID);    // the plain one instead

    static void Wear(int32_t avatarID, int32_t frameID);

    // ---- the picture of the player's outside account
    static void RecordThirdPartyAccountRegister();  // it will be worn once the game is loaded
    static void ProcessThirdPartyAvatarSuccess(const ThirdpartyAuthorizeData& thirdPartyInfo);
    static engine::Event<>& Event_RefreshAvatarList();

    static constexpr int32_t WeChat_AvatarID = 9903, Default_AvatarFrame = 100;
};

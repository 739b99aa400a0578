#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/Event.h"
#include "game/tables/PlayerRows.h"

namespace GameProto {
class Avatar_data;
}

struct ThirdpartyAuthorizeData;

// An avatar or a frame, and the player's progress in unlocking it.
struct AvatarData {
    int32_t id = 0;
    bool isAvatar = true;
    int32_t unlockType = 0;  // a UserInforModel::UnlockType
    int32_t targetID = 0;    // what the description names: a level, a count, or a map object
    int32_t needCount = 0;
    int32_t describeID = 0;
    int32_t currentCount = 0;
    bool isUnlocked = false;
    bool isNew = false;  // unlocked since the login, but the player has not seen its lock open yet
};

// The avatars and frames that the player has unlocked, and the progress in unlocking the others. PlayerData holds those
// that the player wears.
class UserInforModel {
public:
    enum UnlockType : int32_t {
        Unlock_Default = 1,
        Unlock_CompleteGuide,
        Unlock_JoinLeague,
        Unlock_Level,
        Unlock_Handbook,  // the handbook's entry of a map object
        Unlock_VIP,
        Unlock_FightingRank,
        Unlock_TaskRank,
        Unlock_HandbookRank,
        Unlock_LevelRank,
        Unlock_FriendCount,  // counted by the server only
        Unlock_TaskStartCount,
        Unlock_TrophyCount,
        Unlock_ThirdParty = HeadIconData::thirdParty,  // the picture of the player's outside account
    };

    static void LoadGameDataFromServer(const GameProto::Avatar_data& serverData);
    static void LoadGameDataFromCache();
    static void SaveAvatarData();  // a step of the full save

    using List = std::vector<std::shared_ptr<AvatarData>>;
    static List HeadList();  // leaves out the pictures of outside accounts that the player does not have
    static const List& FrameList();
    static std::shared_ptr<AvatarData> GetOneAvatarData(int32_t avatarID);  // the first avatar for an unknown id
    static std::shared_ptr<AvatarData> GetOneFrameData(int32_t frameID);    // the plain frame for an unknown id

    static void Wear(int32_t avatarID, int32_t frameID);

    // ---- the picture of the player's outside account
    // Called when a player registers with an outside account. The picture of a WeChat account becomes the avatar once
    // the game is loaded.
    static void RecordThirdPartyAccountRegister();
    static void ProcessThirdPartyAvatarSuccess(const ThirdpartyAuthorizeData& thirdPartyInfo);
    static inline engine::GameEvent<> Event_RefreshAvatarList;

    static constexpr int32_t WeChat_AvatarID = 9903, Default_AvatarFrame = 100;
};

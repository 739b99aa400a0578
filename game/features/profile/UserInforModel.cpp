#include "game/features/profile/UserInforModel.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/features/handbook/HandbookModel.h"
#include "game/features/rankings/LeaderboardModel.h"
#include "game/features/tutorial/TutorialMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/purse/PlayerModel.h"
#include "game/storage/AccountData.h"
#include "game/storage/LocalCache.h"
#include "game/tables/TableDataMgr.h"

using namespace GameProto;

namespace {

PerGame<Owner> S;

struct Player {
    UserInforModel::List heads, frames;  // in the order of their tables
    bool isThirdPartyRegister = false;
    bool hasWeChat = false;  // at the login
};
PerGame<Player, engine::Ends::WithPlayer> P;

template <class Row>
UserInforModel::List Locked(const std::vector<const Row*>& rows, bool isAvatar)
{
    UserInforModel::List list;
    for (const Row* row : rows) {
        list.push_back(std::make_shared<AvatarData>(AvatarData{.id = row->id,
                                                               .isAvatar = isAvatar,
                                                               .unlockType = row->unlockType,
                                                               .targetID = row->unlockNumber,
                                                               .needCount = row->needCount,
                                                               .describeID = row->describe}));
    }
    return list;
}

std::shared_ptr<AvatarData> Find(const UserInforModel::List& list, int32_t id)
{
    auto found = std::ranges::find(list, id, &AvatarData::id);
    return found == list.end() ? nullptr : *found;
}

int32_t ReachedCount(const AvatarData& one)
{
    switch (one.unlockType) {
        case UserInforModel::Unlock_JoinLeague:
            return PlayerData::LeagueId() != 0;
        case UserInforModel::Unlock_Level:
            return PlayerData::Level();
        case UserInforModel::Unlock_VIP:
            return PlayerData::VipLevel();
        case UserInforModel::Unlock_TaskStartCount:
            return PlayerData::TaskStar();
        case UserInforModel::Unlock_TrophyCount:
            return PlayerData::TrophyCount();
        case UserInforModel::Unlock_Handbook:
            return HandbookModel::GetHandbookStatus(one.targetID) == HandbookStatus::Unlocked;
        // Rank needCount unlocks, and so does every worse one: a needCount of 1 asks only for a place in the ranking.
        case UserInforModel::Unlock_FightingRank:
            return LeaderboardModel::GetCurrentRank(RANK_TYPE_MONSTER);
        case UserInforModel::Unlock_TaskRank:
            return LeaderboardModel::GetCurrentRank(RANK_TYPE_TASK);
        case UserInforModel::Unlock_HandbookRank:
            return LeaderboardModel::GetCurrentRank(RANK_TYPE_SIGN);
        case UserInforModel::Unlock_LevelRank:
            return LeaderboardModel::GetCurrentRank(RANK_TYPE_LEVEL);
        case UserInforModel::Unlock_CompleteGuide:
            // While no data about the tutorial is loaded, each section counts as complete.
            return TutorialModel::TutorialCurrentIndexDict().Contains(TutorialSection::UnlockingPlunder) &&
                   TutorialModel::IsTutorialComplete(TutorialSection::UnlockingPlunder);
        case UserInforModel::Unlock_Default:
        case UserInforModel::Unlock_ThirdParty:
            return 0;
        default:
            return -1;  // counted and unlocked by the server only
    }
}

Avatar_request BuildRequestData(const AvatarData& one)
{
    Avatar_request request;
    request.set_type(one.isAvatar ? ICON_TYPE_ICON : ICON_TYPE_FRAME);
    request.mutable_data()->set_id(uint32_t(one.id));
    request.mutable_data()->set_count(uint32_t(one.currentCount));
    request.mutable_data()->set_finish_flag(one.isUnlocked);
    return request;
}

// Updates the progress and unlocks what is earned. Progress never falls, and what is unlocked stays unlocked.
void CheckUnlock()
{
    Avatar_event news;
    for (const UserInforModel::List* list : {&P().heads, &P().frames}) {
        for (const auto& one : *list) {
            if (one->isUnlocked) continue;
            const int32_t reached = ReachedCount(*one);
            int32_t count = std::min(std::max(reached, one->currentCount), one->needCount);
            bool isEarned = reached >= 0 && count >= one->needCount;
            if (count <= one->currentCount && !isEarned) continue;
            one->currentCount = std::max(count, 0);
            one->isUnlocked = one->isNew = isEarned;
            if (isEarned) {
                const std::string_view kind = one->isAvatar ? "头像" : "头像框";
                Debug::Log("", "Avatar", Format("解锁{0}，ID为：{1}", kind, one->id));
                Debug::Log("", "Avatar", Format("解锁{0}动画加入{0}：{1}", kind, one->id));
            }
            *news.add_list() = BuildRequestData(*one);
        }
    }
    if (news.list_size()) NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_AVATAR_EVENT, &news);
}

void InitializeTableData()
{
    S().CancelAll();
    P().hasWeChat = UserAccount().type == PLATFORM_TYPE_WECHAT;
    P().heads = Locked(TableDataMgr::GetAllHeadIconDatas(), true);
    P().frames = Locked(TableDataMgr::GetAllHeadBoxDatas(), false);
}

void Restore(const UserInforModel::List& list, int32_t id, int32_t count, bool isUnlocked)
{
    auto one = Find(list, id);
    if (!one) return;
    one->currentCount = count;
    one->isUnlocked = isUnlocked;
}

void ReportWorn()
{
    Modify_base_info_event message;
    message.set_icon(uint32_t(PlayerData::AvatarAndAvatarBox()));
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_MODIFY_BASE_INFO, &message);
}

// Unlocks what is earned, now and later. A player who has just registered with a WeChat account also wears its
// picture.
void WatchUnlocks()
{
    Owner& s = S();
    CheckUnlock();
    PlayerData::Event_LeagueIDChenged().Add(&s, [](int32_t) { CheckUnlock(); });
    PlayerData::Event_LevelChanged().Add(&s, [](int32_t) { CheckUnlock(); });
    PlayerData::Event_VIPLevelChange().Add(&s, [](int32_t) { CheckUnlock(); });
    PlayerData::Event_TaskStarCountChanged().Add(&s, [](int32_t) { CheckUnlock(); });
    PlayerData::Event_TrophyCountChanged().Add(&s, CheckUnlock);
    HandbookModel::Event_UnlockOneHandbook().Add(&s, [](const HandbookModel::Entry&) { CheckUnlock(); });
    LeaderboardModel::Event_RefreshRank().Add(&s, [](RANK_TYPE) { CheckUnlock(); });
    TutorialMgr::Event_TutorialLoadOver().Add(&s, CheckUnlock);

    if (!std::exchange(P().isThirdPartyRegister, false)) return;
    if (P().hasWeChat) {
        PlayerModel::ChangeAvatarOrAvatarFrame(UserInforModel::WeChat_AvatarID, PlayerData::AvatarBoxID());
    }
    ReportWorn();
}

}  // namespace

void UserInforModel::LoadGameDataFromServer(const Avatar_data& serverData)
{
    InitializeTableData();
    for (const auto& [saved, list] :
         {std::pair{&serverData.index_data(), &P().heads}, std::pair{&serverData.frame_data(), &P().frames}}) {
        for (const Icon_data& one : *saved) {
            Restore(*list, int32_t(one.id()), int32_t(one.count()), one.finish_flag());
        }
    }
    WatchUnlocks();
}

void UserInforModel::LoadGameDataFromCache()
{
    InitializeTableData();
    for (const auto& [table, list] :
         {std::pair{"avatar_data", &P().heads}, std::pair{"avatarFrame_data", &P().frames}}) {
        for (auto row : LocalCache::LoadTable(table)) {
            Restore(*list, row["avatarID"].Int(), row["currentCount"].Int(), row["isUnlocked"].Int() == 1);
        }
    }
    WatchUnlocks();
}

void UserInforModel::SaveAvatarData()
{
    engine::Database& store = LocalCache::Store();
    for (const auto& [table, list] :
         {std::pair{"avatar_data", &P().heads}, std::pair{"avatarFrame_data", &P().frames}}) {
        store.Execute(Format("DELETE FROM {0}", table));
        std::string insert = Format("INSERT INTO {0} VALUES (?, ?, ?)", table);
        for (const auto& one : *list) store.Run(insert, one->id, one->currentCount, one->isUnlocked);
    }
}

UserInforModel::List UserInforModel::HeadList()
{
    List shown = P().heads;
    std::erase_if(shown, [](const auto& one) {
        return one->unlockType == Unlock_ThirdParty && !(one->id == WeChat_AvatarID && P().hasWeChat);
    });
    return shown;
}

const UserInforModel::List& UserInforModel::FrameList() { return P().frames; }

std::shared_ptr<AvatarData> UserInforModel::GetOneAvatarData(int32_t avatarID)
{
    if (auto found = Find(P().heads, avatarID)) return found;
    Debug::LogErrorFormat("头像列表中未包含此ID:{0}", avatarID);
    return P().heads.empty() ? nullptr : P().heads.front();  // the avatar may have been removed from the game
}

std::shared_ptr<AvatarData> UserInforModel::GetOneFrameData(int32_t frameID)
{
    if (auto found = Find(P().frames, frameID)) return found;
    Debug::LogErrorFormat("头像框列表中未包含此ID:{0}", frameID);
    return Find(P().frames, Default_AvatarFrame);
}

void UserInforModel::Wear(int32_t avatarID, int32_t frameID)
{
    if (PlayerModel::ChangeAvatarOrAvatarFrame(avatarID, frameID)) ReportWorn();
}

void UserInforModel::RecordThirdPartyAccountRegister() { P().isThirdPartyRegister = true; }

void UserInforModel::ProcessThirdPartyAvatarSuccess(const ThirdpartyAuthorizeData& thirdPartyInfo)
{
    if (thirdPartyInfo.url.empty()) return;  // not every account has a picture
    Update_third_party_avatar message;
    message.set_url(thirdPartyInfo.url);
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_SET_URL_ICON, &message);
    Debug::Log("", "ThirdPartyAvatar", "更新第三方头像成功，头像链接:" + thirdPartyInfo.url);
    PlayerModel::ModifyAvatarUrl(thirdPartyInfo.url);
    Event_RefreshAvatarList().Raise();
}

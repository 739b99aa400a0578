#include "game/features/activities/RedeemActivityModel.h"

#include "engine/assets/Json.h"
#include "engine/Names.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/net/GameServers.h"
#include "game/net/NetMgr.h"
#include "game/net/WebServiceUtil.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/TableDataMgr.h"

using engine::Json;

namespace {

struct State {
    int32_t gamesLoaded = 0;
};
PerGame<State> S;

std::string Refusal(int32_t code, const std::string& message)
{
    constexpr int32_t noSuchCode = 32200005, alreadyTaken = 32200008, allGiftsAreGone = 32200009, expired = 32200004,
                      failed = 32200010;
    switch (code) {
        case 2:
            return L10NMgr::GetText(noSuchCode);
        case 3:
            return L10NMgr::GetText(alreadyTaken);
        case 4:
            return L10NMgr::GetText(allGiftsAreGone);
        case 5:
            return L10NMgr::GetText(expired);
        case 6:
            return L10NMgr::GetText(failed, message);
        default:
            return message;
    }
}

// The answer comes from the web server, not from the game server. So a reward counts only when it exists and all of its
// pieces can be created.
bool IsPresent(const CommonRewardData& reward)
{
    if (DirectModificationDataID::Has(reward.rewardID)) return reward.rewardCount > 0;
    bool isObject = TableDataMgr::GetSingleMapObjectData(reward.rewardID);
    return isObject && reward.rewardCount > 0 && reward.Pieces() == size_t(reward.rewardCount);
}

void Take(const Json& answer, const std::function<void()>& redeemed)
{
    auto code = answer.Get<int32_t>("code");
    constexpr int32_t isTaken = 3;
    // An earlier try may have taken the present, though its answer was lost. The game is loaded anew to get it.
    if (code == isTaken && NetMgr::NeedsReload()) NetMgr::ReloadNow();
    if (code != 0) return AnimMgr::PlayThirdLevelTip(Refusal(code, answer.Get<std::string>("message", "")));
    std::vector<CommonRewardData> rewards;
    for (const Json& item : answer.At("list").Elements()) {
        CommonRewardData reward(item.Get<int32_t>("id"), item.Get<int32_t>("count"));
        IsPresent(reward) ? rewards.push_back(reward)
                          : Debug::LogErrorFormat("A gift code brings {0} of {1}", reward.rewardCount, reward.rewardID);
    }
    if (!rewards.empty()) ComUtil::AddPlayerData(rewards, {.isShown = true});
    redeemed();
}

// Without an answer the server may have booked the present all the same, so the game is loaded anew. That waits until
// the connection breaks by itself: a new connection needs the web server, which is not answering.
void RequestUseCodeCallback(bool isSucceed, const std::string& result, const std::function<void()>& redeemed)
{
    Debug::Log("", "UseCode", result);
    if (!isSucceed) NetMgr::ReloadAfterBreak();
    if (result.empty()) return;
    try {
        Take(Json::Parse(result), redeemed);
    } catch (const engine::JsonError&) {
        NetMgr::ReloadAfterBreak();
        AnimMgr::PlayThirdLevelTip("RequestUseCodeCallback : " + result);
    }
}

}  // namespace

void RedeemActivityModel::CountLoadedGame() { S().gamesLoaded++; }

void RedeemActivityModel::UseCode(const std::string& code, std::function<void()> redeemed)
{
    Json question = Json::Object({{"user_id", Format("{0}", PlayerData::UserID())}, {"code", code}});
    // A game that was loaded meanwhile may have the present already, or belong to another player.
    auto answered = [asked = S().gamesLoaded, redeemed = std::move(redeemed)](bool isSucceed,
                                                                              const std::string& result) {
        bool isLate = isSucceed && asked != S().gamesLoaded;
        isLate ? NetMgr::ReloadNow() : RequestUseCodeCallback(isSucceed, result, redeemed);
    };
    WebServiceUtil::HttpWebRequestPostAsync(GameServers::Get().GetWebServiceURL("useActivationCode"), question.ToText(),
                                            answered);
}

#include <network.pb.h>

#include "engine/core/Format.h"
#include "game/core/PlayerData.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/net/NetAPIDef.h"
#include "game/proto/Codec.h"
#include "game/purse/ComUtil.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "server/Neighbours.h"
#include "tests/game/play/CarelessPlayer.h"

using Player = CarelessPlayer;
using enum NetAPIDef::Id;

namespace {

void Ask(Player& player, GameServer::Session& who, int32_t cmd, const google::protobuf::Message& question)
{
    auto heard = std::exchange(player.server->Heard, nullptr);  // which is only for the player's own messages
    player.server->Answer(who, {cmd, 1, Codec::Encode(question)});
    player.server->Heard = heard;
}

// A new member beats the alliance's present boss, which is the only one that the server lets him attack. After three
// bosses the alliance rises a level.
void BeatTheBoss(Player& player, GameServer::Session& member)
{
    GameProto::Alliance_boss_level_event attack;
    attack.set_attack_value(1'000'000'000);
    for (int32_t level = 1; level <= LeagueModel::MaxBossLevel(); level++) {
        attack.set_attack_level(uint32_t(level));
        for (auto step : {GameProto::ACT_BOSS_LEVEL_TYPE_ATTACK, GameProto::ACT_BOSS_LEVEL_TYPE_ATTACK_RESULT}) {
            attack.set_type(step);
            Ask(player, member, eCTS_ALLIANCE_LEVEL_BOSS, attack);
        }
    }
}

void AnotherPlayerAppliesOrJoins(Player& player)
{
    GameServer::Session guest;
    Ask(player, guest, eCTS_LOGIN_GUEST_REGISTER, GameProto::Login_event());
    GameProto::Apply_alliance_event apply;
    apply.set_alliance_id(uint32_t(PlayerData::LeagueId()));
    Ask(player, guest, eCTS_ALLIANCE_APPLY, apply);
    GameProto::Join_alliance_event join;
    join.set_alliance_id(apply.alliance_id());
    Ask(player, guest, eCTS_ALLIANCE_JOIN, join);
    BeatTheBoss(player, guest);
}

// Only if the alliance is led by another real player, and not by a simulated one.
void TheLeaderRemovesThePlayer(Player& player)
{
    auto leader = uint32_t(LeagueModel::BaseData()->leaderID);
    if (LeagueModel::IsLeader() || Neighbours::Find(leader)) return;
    GameServer::Session session{leader};
    GameProto::Alliance_kickout_user_event kick;
    kick.set_user_id(uint32_t(PlayerData::UserID()));
    Ask(player, session, eCTS_ALLIANCE_KICKOUT, kick);
}

// The names of buttons, tabs and text fields of the alliance's panel, in the order in which the player uses them.
using Way = std::initializer_list<std::string_view>;

void Follow(Player& player, Way way)
{
    for (std::string_view step : way) {
        bool isTab = step.find("Tab_") != step.npos, isInput = step.ends_with("Input");
        if (!isTab && !isInput) player.TapOneOf({step});
        if (isTab) player.TapAt(engine::Format("LeagueUI/{0}/button", step));
        if (isInput && player.TapAt(engine::Format("LeagueUI/{0}", step)))
            player.driver->Type(engine::Format("岛{0}", player.Dice(30)));
        player.Wait(player.Dice(8) / 10.0);
    }
}

}  // namespace

void FindAnAlliance(Player& player)
{
    bool founds = player.Dice(3);
    if (founds && PlayerData::CurrentGem() < LeagueModel::CreateExpend()) {
        ComUtil::AddPlayerData({{DirectModificationDataID::Gem, 200}}, {.isShown = true, .tellsServer = true});
        player.Wait(1.5);
        player.TapOneOf({"confirmButton"});
        player.Wait(1.5);
    }
    UIMgr::ShowUI(UIDef::LeagueUI);
    player.Wait(0.5);
    if (player.Dice(4) == 0)
        return Follow(player, {"notjoinedTab_2", "searchInput", "searchButton", "applyButton", "joinButton"});
    founds ? Follow(player, {"notjoinedTab_1", "nameInput", "applyButton", "noticeInput", "createButton"})
           : Follow(player, {"notjoinedTab_0", "applyButton", "refreshButton", "applyButton", "joinButton"});
}

void LeadTheAlliance(Player& player)
{
    for (uint32_t guests = player.server ? player.Dice(4) : 0; guests > 0; guests--)
        AnotherPlayerAppliesOrJoins(player);
    UIMgr::ShowUI(UIDef::LeagueUI);
    player.Wait(0.5);
    Follow(player, {"confirmButton", "joinedTab_0"});
    if (!LeagueModel::IsLeader() && player.Dice(3)) {
        Follow(player, {"quitButton", "confirmButton"});
        return FindAnAlliance(player);
    }
    static const Way ways[] = {
        {"applyListButton", "agreeButton", "agreeButton", "refuseButton", "agreeButton", "closeButton"},
        {"applyListButton", "refuseButton", "agreeButton", "deleteAllButton", "confirmButton"},
        {"editButton", "iconButton", "itemButton", "noticeInput", "modifyButton", "editButton", "applyButton",
         "modifyButton"},
        {"editButton", "conditionButton", "itemButton", "applyButton", "modifyButton"},
        {"avatarButton", "kickoutButton", "avatarButton", "kickoutButton"},
        {"applyListButton", "agreeButton", "closeButton", "avatarButton", "appointButton", "avatarButton",
         "appointButton", "confirmButton", "editButton", "modifyButton"},
        {"joinedTab_1", "donateButton_1", "donateButton_0", "donateButton_0", "joinedTab_0"},
        {"quitButton", "confirmButton", "notjoinedTab_0", "joinButton"},
    };
    Follow(player, ways[player.Dice(std::size(ways))]);
    if (player.server && LeagueModel::LeaguePlayer() && player.Dice(4) == 0) TheLeaderRemovesThePlayer(player);
}

#include "game/features/alliance/LeagueDetailUICtrl.h"

#include <network.pb.h>

#include "engine/ui/RichText.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/alliance/LeaguePlayerItem.h"
#include "game/features/alliance/LeagueSortHeader.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using namespace GameProto;

COMPONENT(LeagueDetailUICtrl)

void LeagueDetailUICtrl::OnCreate()
{
    sortHeader->Event_Changed.Add(this, &LeagueDetailUICtrl::RefreshWrapContent);
    memberList->Rows<LeaguePlayerItem>(
        [this](LeaguePlayerItem& row, int32_t index) { row.SetData(members[size_t(index)]); });
}

void LeagueDetailUICtrl::Open(const Alliance_response_data& data)
{
    if (auto* panel = UIMgr::ShowUI<LeagueDetailUICtrl>(UIDef::LeagueDetailUI)) panel->Fill(data);
}

void LeagueDetailUICtrl::Fill(const Alliance_response_data& data)
{
    LeagueBaseData league(data.base_data());
    members.clear();
    for (const Alliance_user_data& member : data.user_list()) members.emplace_back(member, league);
    RefreshUI(league);
    RefreshWrapContent();
    memberList->MoveTargetToCenter(0);
}

void LeagueDetailUICtrl::RefreshUI(const LeagueBaseData& league)
{
    leagueIcon->sprite = SharedLooks::GetLeagueIcon(league.icon);
    languageFlag->sprite = SharedLooks::GetCountryIcon(league.language);
    leagueName->SetText(engine::RichText::Escape(league.leagueName));
    memberText->SetText(Format("{0}/{1}", league.memberCount, LeagueModel::MaxMember(league.level)));
    trophyIcon->node->SetActive(league.conditionType == CONDITION_TYPE_TROPHY);
    conditionText->SetText(LeagueModel::ConditionOf(league));
    closedText->SetText(league.conditionType == CONDITION_TYPE_FORBID ? L10NMgr::GetText(Words::Closed) : "");
    noticeText->SetText(league.announcement.empty() ? L10NMgr::GetText(Words::NoNotice)
                                                    : engine::RichText::Escape(league.announcement));
}

void LeagueDetailUICtrl::RefreshWrapContent()
{
    LeagueModel::SortingMemberList(members, sortHeader->currentTag);
    memberList->RefreshWrapContent(int32_t(members.size()), true);
}

#include "game/features/alliance/LeagueItem.h"

#include <game_data.pb.h>

#include "engine/ui/RichText.h"
#include "game/core/PlayerData.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIUtil.h"

COMPONENT(LeagueItem)

void LeagueItem::Created()
{
    auto tell = [this](Button* button, Event<const LeagueBaseData&>& event) {
        button->click.Add(this, [this, &event] {
            if (data) event.Raise(*data);
        });
    };
    tell(allianceIconButton, Event_OnAllianceIconClick);
    tell(applyButton, Event_OnApplyButtonClick);
    tell(joinButton, Event_OnJoinButtonClick);
}

void LeagueItem::SetData(const LeagueBaseData* league)
{
    node->SetActive(league);
    data = league ? std::optional(*league) : std::nullopt;
    if (!league) return;
    leagueIcon->sprite = SharedLooks::GetLeagueIcon(league->icon);
    leagueName->SetText(engine::RichText::Escape(league->leagueName));
    int32_t room = LeagueModel::MaxMember(league->level);
    memberText->SetText(Format("{0}/{1}", league->memberCount, room));
    trophyIcon->node->SetActive(league->conditionValue > 0);
    conditionText->SetText(LeagueModel::ConditionOf(*league));
    const bool hasTooFewTrophies = PlayerData::TrophyCount() < league->conditionValue;
    conditionText->SetColor(engine::TextStyle::Named(hasTooFewTrophies ? "bad" : "note").color);

    bool isOpen = league->memberCount < room && league->conditionType != GameProto::CONDITION_TYPE_FORBID;
    bool hasApplied = LeagueModel::HasBeenSent(league->id);
    constexpr int32_t toApplyText = 26300001, hasAppliedText = 26300007;
    closedMark->SetActive(!isOpen);
    applyButton->node->SetActive(isOpen && league->needApply);
    joinButton->node->SetActive(isOpen && !league->needApply);
    UIUtil::Paint(joinButton, joinText, hasTooFewTrophies ? "grey" : "green");
    applyText->SetText(hasApplied ? hasAppliedText : toApplyText);
    UIUtil::ShowAvailable(applyImage, applyText, !hasApplied);
}

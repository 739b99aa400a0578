#pragma once
#include "engine/Names.h"
#include "game/features/alliance/LeagueData.h"

// A row in a list of alliances, with the buttons to join or to apply.
class LeagueItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;

    void SetData(const LeagueBaseData* league);  // null hides the row

    Event<const LeagueBaseData&> Event_OnAllianceIconClick, Event_OnApplyButtonClick, Event_OnJoinButtonClick;

    Node* FIELD(content);

private:
    std::optional<LeagueBaseData> data;
    Button *FIELD(allianceIconButton), *FIELD(applyButton), *FIELD(joinButton);
    Image *FIELD(leagueIcon), *FIELD(trophyIcon), *FIELD(applyImage);
    Label *FIELD(leagueName), *FIELD(memberText), *FIELD(conditionText), *FIELD(applyText), *FIELD(joinText);
    Node* FIELD(closedMark);
};

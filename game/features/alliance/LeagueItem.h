#pragma once
#include "engine/Names.h"
#include "game/features/alliance/LeagueData.h"

// A row in a list of alliances, with the buttons to join or to apply.
class LeagueItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void SetData(const LeagueBaseData* league);  // null hides the row

    Event<const LeagueBaseData&> Event_OnAllianceIconClick, Event_OnApplyButtonClick, Event_OnJoinButtonClick;

    Node* content = nullptr;

private:
    std::optional<LeagueBaseData> data;
    Button *allianceIconButton = nullptr, *applyButton = nullptr, *joinButton = nullptr;
    Image *leagueIcon = nullptr, *trophyIcon = nullptr, *applyImage = nullptr;
    Label *leagueName = nullptr, *memberText = nullptr, *conditionText = nullptr, *applyText = nullptr,
          *joinText = nullptr;
    Node* closedMark = nullptr;
};

#pragma once
#include "engine/Names.h"
#include "game/features/alliance/LeagueData.h"

// A row of EditLeagueIconPanel: a badge that the alliance can choose.
class LeagueIconItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void SetData(const LeagueIconItemData& data);

    Event<int32_t> Event_OnIconClick;

private:
    Button* itemButton = nullptr;
    Image* leagueIcon = nullptr;
    Node *selected = nullptr, *selectedMark = nullptr;
};

#pragma once
#include "engine/Names.h"
#include "game/features/alliance/LeagueData.h"

class AvatarComponent;

// A row of LeagueApplyListPanel: a player who wants to join the alliance.
class LeagueApplyItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void SetData(const LeaguePlayerData& applicant);

    Event<int32_t> Event_OnAgreeButtonClick, Event_OnRefuseButtonClick;

private:
    AvatarComponent* avatarComponent = nullptr;
    Label *nameText = nullptr, *levelText = nullptr, *trophyText = nullptr;
    Button *refuseButton = nullptr, *agreeButton = nullptr;
    int32_t userID = 0;
};

#pragma once
#include "engine/Names.h"
#include "engine/ui/VeliskWrapContentItem.h"
#include "game/features/raids/PlunderBattleCombatRecordModel.h"

class AvatarComponent;
class CommonItemFrame;

// A row in the history of raids: the other player with his dragons, the result, and the button for another fight.
class BattleCombatRecordItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Show(const PlunderHistory& raid, BattleCombatRecordEnum type);
    Event<const PlunderHistory&> Event_OnAttackAgainButtonClick;

private:
    void ShowPrice();

    AvatarComponent* avatarComponent = nullptr;
    Label *platerNameText = nullptr, *plunderScoreText = nullptr, *plunderTimerText = nullptr;
    std::vector<Image*> monsterNullmageList, monsterIconImageList;
    std::vector<CommonItemFrame*> monsterGradeImageList;
    std::vector<Label*> monsterLeveTextList;
    Image* winOrFailImage = nullptr;
    Label *winOrFailText = nullptr, *addPlunderScoreText = nullptr;
    Button* attackAgainButton = nullptr;
    Label *attackAgainText = nullptr, *priceText = nullptr;
    PlunderHistory data;
};

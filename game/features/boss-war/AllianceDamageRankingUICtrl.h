#pragma once
#include "game/features/boss-war/AllianceDamageRankingModel.h"
#include "game/ui/UIBase.h"

// The window with a ranking by damage: of the members who fought a boss, or of all alliances in this week.
class AllianceDamageRankingUICtrl : public UIBase {
public:
    static void Open(AllianceDamageRankingType type, int32_t bossLevel = -1);

    void Bind(Binder& binder) override;
    void OnCreate() override;
    void Update() override;

private:
    void InitData(AllianceDamageRankingType type, int32_t level);
    void RefreshUI();
    const AllianceDamageRankingModel::Ranking& Ranking() const;

    Node *rewardDescribe = nullptr, *timeGroup = nullptr;
    Label *titleText = nullptr, *timeText = nullptr;
    Image* paper = nullptr;
    Label *rankTitle = nullptr, *nameTitle = nullptr, *hurtTitle = nullptr, *rewardTitle = nullptr;
    ListView* rankList = nullptr;
    Node* emptyTip = nullptr;
    Label* emptyText = nullptr;

    AllianceDamageRankingType type{};
    int32_t bossLevel = -1;
};

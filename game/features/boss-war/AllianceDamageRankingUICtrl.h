#pragma once
#include "game/features/boss-war/AllianceDamageRankingModel.h"
#include "game/ui/UIBase.h"

// The window with a ranking by damage: of the members who fought a boss, or of all alliances in this week.
class AllianceDamageRankingUICtrl : public UIBase {
public:
    static void Open(AllianceDamageRankingType type, int32_t bossLevel = -1);

    void OnCreate() override;
    void Update() override;

private:
    void InitData(AllianceDamageRankingType type, int32_t level);
    void RefreshUI();
    const AllianceDamageRankingModel::Ranking& Ranking() const;

    Node *FIELD(rewardDescribe), *FIELD(timeGroup);
    Label *FIELD(titleText), *FIELD(timeText);
    Image* FIELD(paper);
    Label *FIELD(rankTitle), *FIELD(nameTitle), *FIELD(hurtTitle), *FIELD(rewardTitle);
    ListView* FIELD(rankList);
    Node* FIELD(emptyTip);
    Label* FIELD(emptyText);

    AllianceDamageRankingType type{};
    int32_t bossLevel = -1;
};

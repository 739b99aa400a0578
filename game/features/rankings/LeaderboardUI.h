#pragma once
#include "game/ui/UIBase.h"

class LeaderboardItem;
struct LeaderboardData;
namespace GameProto {
enum RANK_TYPE : int;
}

// The window of rankings: by handbook, tasks, dragons and levels, one tab each. While the player's own row is not in
// view in the list, a copy of it is pinned below the list.
class LeaderboardUI : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;
    void Update() override;

    void ShowRank(GameProto::RANK_TYPE rankType);

private:
    struct Tab {
        GameProto::RANK_TYPE type;
        Button* LeaderboardUI::* button;
        Label* LeaderboardUI::* label;
    };
    static const Tab tabs[];

    void ShowList();
    void RefreshRow(LeaderboardItem& row, int32_t index);
    void ShowButtonPanel(LeaderboardItem* row);
    void ShowMsg(const LeaderboardItem& row);
    void ShowAllianceInfo(const LeaderboardData& entry);
    void CloseButtonPanel();

    Button *FIELD(handbookBtn), *FIELD(taskBtn), *FIELD(monsterBtn), *FIELD(levelBtn);
    Label *FIELD(handbookText), *FIELD(taskText), *FIELD(monsterText), *FIELD(levelText);
    ListView* FIELD(scrollComponent);
    LeaderboardItem* FIELD(selfInfoItem);  // the pinned copy of the player's own row
    Label* FIELD(refreshText);
    Node* FIELD(refreshTrans);
    Node* FIELD(buttonPanel);  // always hidden; the bubble of PlayerMsgUI opens in its place

    GameProto::RANK_TYPE selectType{};
};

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
    void Bind(Binder& binder) override;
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

    Button *handbookBtn = nullptr, *taskBtn = nullptr, *monsterBtn = nullptr, *levelBtn = nullptr;
    Label *handbookText = nullptr, *taskText = nullptr, *monsterText = nullptr, *levelText = nullptr;
    ListView* scrollComponent = nullptr;
    LeaderboardItem* selfInfoItem = nullptr;  // the pinned copy of the player's own row
    Label* refreshText = nullptr;
    Node* refreshTrans = nullptr;
    Node* buttonPanel = nullptr;  // always hidden; the bubble of PlayerMsgUI opens in its place

    GameProto::RANK_TYPE selectType{};
};

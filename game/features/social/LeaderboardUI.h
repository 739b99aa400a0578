#pragma once
#include "game/net/Request.h"
#include "game/ui/UIBase.h"

class LeaderboardItem;
struct LeaderboardData;
namespace GameProto {
enum RANK_TYPE : int;
}

// The rankings of all players, one at a time: by their handbook, tasks, dragons and levels. The player's own line stays
// in view below the list as long as it is not in view there.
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
        Button* LeaderboardUI::*button;
        Label* LeaderboardUI::*label;
    };
    static const Tab tabs[];

    void ShowList();
    void RefreshRow(LeaderboardItem& row, int32_t index);
    void ShowButtonPanel(LeaderboardItem* row);
    void ShowMsg(const LeaderboardItem& row);
    void ShowAllianceInfo(const LeaderboardData& entry);
    void CloseButtonPanel();

    Node* animBg = nullptr;
    Button *handbookBtn = nullptr, *taskBtn = nullptr, *monsterBtn = nullptr, *levelBtn = nullptr;
    Label *handbookText = nullptr, *taskText = nullptr, *monsterText = nullptr, *levelText = nullptr;
    Button* closeButton = nullptr;
    ListView* scrollComponent = nullptr;
    Node* emptyView = nullptr;  // until the ranking has come
    LeaderboardItem* selfInfoItem = nullptr;
    Label* refreshText = nullptr;
    Node *refreshTrans = nullptr, *buttonPanel = nullptr;

    GameProto::RANK_TYPE selectType{};
};

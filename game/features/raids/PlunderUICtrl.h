#pragma once
#include <optional>

#include "game/ui/UIBase.h"

namespace engine {
class Skeleton;
}
class PlunderArenaUI;
class PlunderBattleCombatRecordUI;
class PlunderDailyRewardItem;
class PlunderDailyRewardShowItem;
class PlunderDesUICtrl;
class PlunderllineUpUICtrl;
enum class PlunderRewardState;
enum class PlunderUIEnum;

// The lobby of raids: the player's grade, the search for an opponent, the rewards of the day, the history and the
// arena. The pages for line-ups and about grades hide the lobby while they are open.
class PlunderUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;

private:
    void ShowTab(PlunderUIEnum tab);
    void ShowTrophies();
    void ShowPrice();
    void ShowStages(bool areKnown);
    void EditLineUp(PlunderUIEnum which);
    void Event_ReceiveRewardClick(int32_t stage, PlunderRewardState state);
    void TrophiesChanged(int32_t before, std::optional<int32_t> beforeWeekEnd);

    // ---- the search
    void OnPlunderButtonClick();
    void StartPlunder();
    void ReportFirstLineUp();
    void StartPlunderAnimation();
    void CancelPlunderAnimation();
    void InitAnimation();
    Routine PlayPlunderTextAnimation();

    Node* plunderMainUI = nullptr;
    Button *plunderUIButton = nullptr, *battlePlaybackUIButton = nullptr, *arenaUIButton = nullptr;
    Label *plunderUIButtonText = nullptr, *battlePlaybackUIButtonText = nullptr, *arenaUIButtonText = nullptr;
    Node* plunderReadyUI = nullptr;
    PlunderBattleCombatRecordUI* battleCombatRecordUI = nullptr;
    PlunderArenaUI* arenaUI = nullptr;

    Image* segmentImage = nullptr;
    Label* segmentLevelText = nullptr;
    Button* trophyDesButton = nullptr;
    Label* trophyNumberText = nullptr;
    engine::Skeleton* matchingVFX = nullptr;
    Button *battleUIButton = nullptr, *defensiveUIButton = nullptr;
    Node *battleUI = nullptr, *defensiveUI = nullptr;
    Node *battleRedDot = nullptr, *defensiveRedDot = nullptr;
    Group *plunderArryGroup = nullptr, *plunderCancelGroup = nullptr;
    Button *plunderButton = nullptr, *plunderCancelButton = nullptr;
    Node *normol = nullptr, *free = nullptr;
    Label *plunderButtonDesText = nullptr, *plunderButtonMountText = nullptr, *plunderCancelDesText = nullptr;
    Node* plunderStartMask = nullptr;

    VeliskSlider* plunderDailyStageProgress = nullptr;
    std::vector<PlunderDailyRewardItem*> plunderDailyRewardItemList;
    PlunderDailyRewardShowItem* plunderDailyRewardShowItem = nullptr;

    PlunderllineUpUICtrl* plunderlineUpUI = nullptr;
    PlunderDesUICtrl* plunderDesUI = nullptr;
    Curve useCurve;

    RoutineHandle searchText;
};

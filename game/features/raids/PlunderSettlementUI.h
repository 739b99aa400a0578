#pragma once
#include <optional>

#include "game/ui/UIBase.h"

namespace engine {
class Skeleton;
}

// The result of a raid or a duel: stars, trophies and grade, with buttons to the loot and to the report of the fight.
// The buttons react once all of this is there, before the trophies fly to the grade.
class PlunderSettlementUI : public UIBase {
public:
    enum class OpenMode { Raid, Arena };
    static void Open(OpenMode mode);
    static inline GameEvent<OpenMode> Event_ReturnPlunderUIButtonClick;  // the player has closed the window
    // The player's trophies before the last fight, if he left the window before it had shown his new grade. Only the
    // first call returns them.
    static std::optional<int32_t> TakeMissedChange();

    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;

private:
    void ShowResult();
    void ShowGrade(int32_t trophies);
    void ShowBar(float value, int32_t width);
    void ReportResult();
    Routine PlayResult();
    void DropStar(size_t star, float delay);
    void PlayTrophyChange();
    Routine PlayBar(int32_t before, int32_t now);

    bool HasWon() const;

    Node *mask = nullptr, *background = nullptr;
    Image *backgroundPart1_1 = nullptr, *backgroundPart1_2 = nullptr, *backgroundPart2 = nullptr;
    std::vector<Node*> injection;
    Image* settlementBGImage = nullptr;
    engine::Skeleton *winAnimation = nullptr, *loseAnimation = nullptr;
    std::vector<Node*> winParticles, firepartical, threePartical;
    Group* starFail = nullptr;
    std::vector<Image*> starImageList, bGImageList;
    Label *resultWinText = nullptr, *streakResultText = nullptr;
    Group* upBG = nullptr;
    Image* trophyImage = nullptr;
    Label* streakTrophyMountText = nullptr;
    Node* reward = nullptr;
    Button* rewardButton = nullptr;
    Image* rewardIconImage = nullptr;
    Node* segmentArea = nullptr;
    Image* segmentImage = nullptr;
    Group* segmentDelImage = nullptr;
    Label *segmentLevelText = nullptr, *segmentDesText = nullptr, *sliderText = nullptr, *sellTropyText = nullptr;
    Node* sliderImage = nullptr;
    Button *showHurtMsgButton = nullptr, *returnPlunderButton = nullptr;
    Group* returnPlunderUIButton = nullptr;

    bool prohibitTip = false;  // the buttons do not react yet
    size_t particlePlayIndex = 0;
    RoutineHandle play, bar;
};

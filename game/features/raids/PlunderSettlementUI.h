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

    Node *FIELD(mask), *FIELD(background);
    Image *FIELD(backgroundPart1_1), *FIELD(backgroundPart1_2), *FIELD(backgroundPart2);
    std::vector<Node*> FIELD(injection);
    Image* FIELD(settlementBGImage);
    engine::Skeleton *FIELD(winAnimation), *FIELD(loseAnimation);
    std::vector<Node*> FIELD(winParticles), FIELD(firepartical), FIELD(threePartical);
    Group* FIELD(starFail);
    std::vector<Image*> FIELD(starImageList), FIELD(bGImageList);
    Label *FIELD(resultWinText), *FIELD(streakResultText);
    Group* FIELD(upBG);
    Image* FIELD(trophyImage);
    Label* FIELD(streakTrophyMountText);
    Node* FIELD(reward);
    Button* FIELD(rewardButton);
    Image* FIELD(rewardIconImage);
    Node* FIELD(segmentArea);
    Image* FIELD(segmentImage);
    Group* FIELD(segmentDelImage);
    Label *FIELD(segmentLevelText), *FIELD(segmentDesText), *FIELD(sliderText), *FIELD(sellTropyText);
    Node* FIELD(sliderImage);
    Button *FIELD(showHurtMsgButton), *FIELD(returnPlunderButton);
    Group* FIELD(returnPlunderUIButton);

    bool prohibitTip = false;  // the buttons do not react yet
    size_t particlePlayIndex = 0;
    RoutineHandle play, bar;
};

#pragma once
#include "game/ui/UIBase.h"

namespace engine {
class Skeleton;
}

// A raider's grade: one of seven badges, and a level from 1 to 5.
struct RaidGrade {
    int32_t segmentIndex = 0, level = 1;
    static RaidGrade Of(int32_t trophies);
    int32_t Step() const { return level + segmentIndex * 5; }
    std::string Numeral() const;
    std::string Name() const;  // "Silver II"
    auto operator<=>(const RaidGrade&) const = default;
};

class SegmentChangeUIModel {
public:
    // Whether these two numbers of trophies belong to different grades or levels.
    static bool CanPlayAnimation(int32_t before, int32_t now);
};

// Shows how the player's grade has changed: the old badge turns into the new one.
class SegmentChangeUI : public UIBase {
public:
    enum class Form {
        Raid,  // closes by itself
        Week,  // the arena's weekly result; stays open until the player closes it
    };
    static void Open(int32_t before, Form form);  // from the grade of these trophies to the player's present one

    void OnShow() override;
    void OnHide() override;

private:
    void PlayGradeChange(int32_t before, Form form);
    void ShowBadge(const RaidGrade& grade);
    Routine StartPlayAnimation(int32_t oldScore, int32_t tagertScore, Form form);
    Routine ShowGradeBar(RaidGrade before, RaidGrade now);
    Routine CloseByItself();

    Node* FIELD(panel);
    Node* FIELD(segmentC);  // rays
    Node* FIELD(segmentH);  // particles for a new badge
    Node* FIELD(segmentS);  // particles for a new level
    Node *FIELD(upText), *FIELD(downText);
    Node *FIELD(bPanel), *FIELD(sPanel);
    Label *FIELD(segmentDesText), *FIELD(sliderText);
    Node* FIELD(sliderImage);
    Node* FIELD(segMentArea);
    std::vector<engine::Skeleton*> FIELD(spinData);
    RoutineHandle play, closing;
};

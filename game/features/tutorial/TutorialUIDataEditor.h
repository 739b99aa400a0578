#pragma once
#include <array>
#include <vector>

#include "engine/Names.h"
#include "game/features/tutorial/TutorialUIData.h"

class FingerAnimation;
class TutorialHighlightTip;
class TutorialResponse;
struct TutorialTableData;

// One step of the tutorial over the game: a hole for what may be touched, a pointing hand, a hand that drags, and what
// the captain says. Steps that are only hints leave the screen alone. All wait while another panel is open: it may have
// come by itself, and has to be closed first.
class TutorialUIDataEditor : public Component {
public:
    void Bind(Binder& binder) override;
    void OnTake() override;
    void Update() override;

    void ShowUI(const TutorialUIData& layout, const TutorialTableData& step);
    TutorialUIData MergerTutorialUIData() const;  // the layout as it stands now, for its makers
    // Shows it as a step of that type with that shape of hole, as it stands now.
    void RefreshInspector(TutorialType type, TutorialUIType uiType, int32_t hole);
    void ChangeDragAnimation(Vec3 from, Vec3 to, float time);
    void ChangeClickPostion(Vec3 clickPostion, Vec3 indicatingPostion);

    bool IsSpeaking() const { return isSpeaking && !isCovered && node->IsActive(); }
    TutorialSection IntervalId() const { return TutorialSection(data.intervalId); }
    int32_t TutorialId() const { return data.tutorialId; }

    // The player pressed what the step is about.
    static Event<TutorialSection, int32_t>& Event_GuideFeedback();

    Node *click = nullptr, *indicating = nullptr, *move = nullptr, *dialogue = nullptr;  // as a layout names them
    Node* fullScreenClick = nullptr;  // takes all touches while nothing may be touched
    TutorialHighlightTip* tutorialHighlightPanel = nullptr;
    FingerAnimation* fingerAnimation = nullptr;
    TutorialResponse* tutorialResponse = nullptr;
    std::vector<Image*> circleArry;  // one for each thing that the captain says in a row

private:
    bool HasToWaitForTheHand() const;
    void HideAllUI();
    void RefreshUI();
    void LoadContent(Node& slot, const TransFormMessage& element);
    void LoadPresetData(Node& variant, const std::vector<RefreshUIData>& parts);
    void ShowSchedule(int32_t current, int32_t total);
    Vec2 OnCanvas(Vec3 place) const;

    TutorialUIData data;
    const TutorialTableData* step = nullptr;
    float startWaitTime = 0, endTimeOver = 0;
    float sinceDrag = 1;
    bool isWaiting = false, isSpeaking = false, isCovered = false;
};

// A part of a slot that layouts can fill or hide.
class TutorialUIItemData : public Component {
public:
    void Bind(Binder& binder) override;
    int32_t mark = 0;
};

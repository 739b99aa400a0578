#pragma once
#include <array>
#include <vector>

#include "engine/Names.h"
#include "game/features/tutorial/TutorialUIData.h"

class FingerAnimation;
class TutorialHighlightTip;
class TutorialResponse;
struct TutorialTableData;

// Shows a step of the tutorial over the game: a hole around what may be touched, a hand that points, a hand that shows
// where to drag, and the captain's words. All of this lies over ordinary panels. But two kinds of steps are hidden and
// wait while a panel is open: those with a hole, because the button that closes the panel lies outside it, and the
// hints of the first ten minutes, which would cover prices and buttons. While a dialog of a chapter is open, all wait.
class TutorialUIDataEditor : public Component {
public:
    void OnTake() override;
    void Update() override;

    void ShowUI(const TutorialUIData& layout, const TutorialTableData& step);
    TutorialUIData MergerTutorialUIData() const;  // the layout as shown now, for TutorialAuthoring to save
    // For TutorialAuthoring: changes the step's type and the shape of its hole. Its elements keep their places.
    void RefreshInspector(TutorialType type, TutorialUIType uiType, int32_t hole);
    void ChangeDragAnimation(Vec3 from, Vec3 to, float time);
    void ChangeClickPostion(Vec3 clickPostion, Vec3 indicatingPostion);

    bool IsSpeaking() const { return isSpeaking && node->IsActive(); }
    TutorialSection IntervalId() const { return TutorialSection(data.intervalId); }  // the step's section
    int32_t TutorialId() const { return data.tutorialId; }                           // the step's index

    // Raised with section and index of a step when the player touches its hole, or anywhere if it blocks the whole
    // screen.
    static inline GameEvent<TutorialSection, int32_t> Event_GuideFeedback;

    Node *FIELD(click), *FIELD(indicating), *FIELD(move), *FIELD(dialogue);  // the elements of a layout
    Node* FIELD(holeParent);       // parent of the hole in the dark overlay; scaled with the canvas height
    Node* FIELD(edges);            // parent of a hand that points at a button in a corner of the window
    Node* FIELD(fullScreenClick);  // catches touches until a step appears, or while one with no hole blocks the game
    TutorialHighlightTip* FIELD(tutorialHighlightPanel);
    FingerAnimation* FIELD(fingerAnimation);
    TutorialResponse* FIELD(tutorialResponse);
    std::vector<Image*> FIELD(circleArry);  // progress dots, one for each text in a series

private:
    void HideAllUI();
    void RefreshUI();
    void LoadContent(Node& slot, const TransFormMessage& element);
    void LoadPresetData(Node& variant, const std::vector<RefreshUIData>& parts);
    void ShowSchedule(int32_t current, int32_t total);
    float HoleScale() const;
    Vec2 OnCanvas(Vec3 place) const;

    TutorialUIData data;
    const TutorialTableData* step = nullptr;
    float startWaitTime = 0, endTimeOver = 0;
    bool isWaiting = false, isSpeaking = false;
    bool popsUp = true;  // whether the step's dialogue appears with an animation
};

#pragma once
#include <vector>

#include "game/ui/UIBase.h"

class TypedText;
struct TipsData;

// Tells the story of a chapter in a few messages. A tap completes the message that is being written; the next tap
// beside the box leads to the next message.
class AncientGodGuideUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;

    static inline GameEvent<> Event_AncientGodGuideUIHide;

    Node* FIELD(dialogueBody);
    Button *FIELD(leftButton), *FIELD(rightButton), *FIELD(endButton);
    Button* FIELD(completeButton);  // covers the message and the other buttons while it is being written
    Label* FIELD(titleText);
    TypedText* FIELD(megText);
    Image *FIELD(icon), *FIELD(leftImage);
    std::vector<Image*> FIELD(progressBgImageList), FIELD(progressImageList);

private:
    void SetMessageIndex(int32_t index);
    void ShowButtons(bool usable);
    void OnRightClick();
    void OnEndClick();
    bool IsLast() const;

    const TipsData* data = nullptr;
    int32_t messageIndex = 0;
};

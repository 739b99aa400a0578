#pragma once
#include <functional>
#include <vector>

#include "game/core/Timer.h"
#include "game/presentation/GetObjectItem.h"

// What the rewards are for, which chooses the popup's words. With Comment the player is also asked to rate the game.
enum class GetObjectUIType { None, Comment, BigSceneReward, EasterEggs };

// The popup that shows the player's rewards. It only shows them: the caller has already given them to the player. When
// it closes, gold, stone and gems fly to their counters.
//     CommonObjectMgr::GetObjectCtrl()->ShowUI({{.id = 3, .count = 20}});
class GetObjectUICtrl : public Component {
public:
    void Created() override;

    enum class Rarity { Ignore, Show };  // which rewards shine: all (Ignore) or only rare ones (Show)
    void ShowUI(std::vector<ShowObjectData> dataList, std::function<void()> callback = {},
                Rarity rarity = Rarity::Ignore, GetObjectUIType type = GetObjectUIType::None);
    void OnHide();  // closes the popup as its button does
    void Clear();   // closes the popup without callbacks and flying icons

    Event<> Event_OnGetObjectUIHide;
    Event<bool> Event_OnComment;  // the player was asked to rate the game, and wants to (true) or not

    Node* FIELD(animationTrans);
    Label *FIELD(titleText), *FIELD(desText);
    engine::Layout* FIELD(things);
    std::vector<GetObjectItem*> FIELD(itemList);
    Button *FIELD(confirmButton), *FIELD(guideComentButton);
    Label* FIELD(confirmText);

private:
    void Finish();  // sends the icons to their counters, closes the popup and calls back
    void PlayRowEffects(Rarity rarity);

    std::function<void()> whenClosed;
    DelayAction confirmButtonTimer;
};

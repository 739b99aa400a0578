#pragma once
#include <functional>
#include <vector>

#include "game/core/Timer.h"
#include "game/presentation/GetObjectItem.h"

// What the player got it for. Comment: they are also asked to rate the game.
enum class GetObjectUIType { None, Comment, BigSceneReward, EasterEggs };

// Shows what the player has got, wherever that was; whoever gave it has already booked it. On the way out the
// currencies fly to their counters.
//     CommonObjectMgr::GetObjectCtrl()->ShowUI({{.id = 3, .count = 20}});
class GetObjectUICtrl : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    enum class Rarity { Ignore, Show };  // Show: only what is precious shines
    void ShowUI(const std::vector<ShowObjectData>& dataList, std::function<void()> callback = {},
                Rarity rarity = Rarity::Ignore, GetObjectUIType type = GetObjectUIType::None);
    void OnHide();  // as its button does
    void Clear();   // closes it without telling anybody

    Event<> Event_OnGetObjectUIHide;
    Event<bool> Event_OnComment;  // asked to rate the game, the player wants to or not
    // To the counters, where they arrive a moment after it is closed.
    bool HasSentIcons() const { return hasSentIcons; }

    Node* animationTrans = nullptr;
    Label *titleText = nullptr, *desText = nullptr;
    engine::Layout* things = nullptr;
    std::vector<GetObjectItem*> itemList;
    Button *confirmButton = nullptr, *guideComentButton = nullptr;
    Label* confirmText = nullptr;

private:
    void LetGo();
    void PlayRowEffects(Rarity rarity);

    std::function<void()> Event_CallBack;
    bool isReadable = false;  // it has grown to its full size
    bool hasSentIcons = false;
    DelayAction showConfirmButton;
};

#pragma once
#include "engine/core/Routine.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Label.h"
#include "game/ui/UIBase.h"

// What the player waits for.
enum class LinkServerEnum { Plunder_Revenge, Plunder_FindePlayer, Shop_BuyObject, Shop_Restore, Wait_Thirdparty };

struct LinkServerData {
    LinkServerEnum type = LinkServerEnum::Plunder_Revenge;
    std::function<void()>
        action;  // at the end of each round of the text, 2.5 s: no wait needs to look shorter than that
};

// Keeps the player company while the game server, a store or a sign-in service takes its time. GlobalVariable shows and
// hides it.
class LinkServerUI : public UIBase {
public:
    void Bind(engine::Binder& binder) override;
    void OnShow() override {}
    void OnShow(std::any linkServerData) override;
    void OnHide() override;

private:
    std::string GetString() const;
    engine::Routine PlayTextLoading();
    void SwingSwords();

    engine::Node* panel = nullptr;
    engine::Label* linkServerText = nullptr;
    engine::Node* sword = nullptr;
    engine::Node* leftSword = nullptr;
    engine::Node* rightSword = nullptr;
    engine::Node* buyObject = nullptr;

    LinkServerData data;
    engine::RoutineHandle text;
    engine::Tween swing;
};

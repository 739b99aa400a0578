#pragma once
#include "game/ui/UIBase.h"

// What the player waits for.
enum class LinkServerEnum { Plunder_Revenge, Plunder_FindePlayer, Shop_BuyObject, Shop_Restore, Wait_Thirdparty };

struct LinkServerData {
    LinkServerEnum type = LinkServerEnum::Plunder_Revenge;
    std::function<void()>
        action;  // at the end of each round of the text, 2.5 s: no wait needs to look shorter than that
};

// Keeps the player company while the game server, a store or a sign-in service takes its time.
class LinkServerUI : public UIBase {
public:
    static void Open(LinkServerData what);
    static void Close();

    void Bind(Binder& binder) override;
    void OnHide() override;

private:
    void Begin(LinkServerData what);
    std::string GetString() const;
    Routine PlayTextLoading();
    void SwingSwords();

    Node* panel = nullptr;
    Label* linkServerText = nullptr;
    Node* sword = nullptr;
    Node* leftSword = nullptr;
    Node* rightSword = nullptr;
    Node* buyObject = nullptr;

    LinkServerData data;
    RoutineHandle text;
    Tween swing;
};

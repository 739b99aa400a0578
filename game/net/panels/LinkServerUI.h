#pragma once
#include "game/ui/UIBase.h"

// What the player waits for.
enum class LinkServerEnum { Plunder_Revenge, Plunder_FindePlayer, Shop_BuyObject, Shop_Restore, Wait_Thirdparty };

struct LinkServerData {
    LinkServerEnum type = LinkServerEnum::Plunder_Revenge;
    // Called every 2.5 seconds, each time all dots behind the text have appeared.
    std::function<void()> action;
};

// Shown while the player waits for the game server, a store or a sign-in service.
class LinkServerUI : public UIBase {
public:
    static void Open(LinkServerData what);
    static void Close();

    void OnHide() override;

private:
    void Begin(LinkServerData what);
    std::string GetString() const;
    Routine PlayTextLoading();
    void SwingSwords();

    Label* FIELD(linkServerText);
    Node* FIELD(sword);
    Node* FIELD(leftSword);
    Node* FIELD(rightSword);
    Node* FIELD(buyObject);

    LinkServerData data;
    RoutineHandle text;
    Tween swing;
};

#pragma once
#include "engine/Names.h"
#include "game/features/raids/PlunderBattleCombatRecordModel.h"

// The history of raids, those of the player and those on him. Whoever has not been beaten yet can be raided from here.
class PlunderBattleCombatRecordUI : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Init();

private:
    void Show(BattleCombatRecordEnum type);

    Button *attackRecordButton = nullptr, *defenceRecordButton = nullptr;
    Node* layoutTransform = nullptr;  // says that there is nothing yet
    Label* priceText = nullptr;       // of another fight
    ListView* recordList = nullptr;
    BattleCombatRecordEnum currentState = BattleCombatRecordEnum::Attack;
};

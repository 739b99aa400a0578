#pragma once
#include "engine/Names.h"
#include "game/features/raids/PlunderBattleCombatRecordModel.h"

// The page with the history of raids, by the player and on his island. From here he can fight these opponents again.
class PlunderBattleCombatRecordUI : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Init();

private:
    void Show(BattleCombatRecordEnum type);

    Button *attackRecordButton = nullptr, *defenceRecordButton = nullptr;
    Node* layoutTransform = nullptr;  // shown while the history is empty
    ListView* recordList = nullptr;
    BattleCombatRecordEnum currentState = BattleCombatRecordEnum::Attack;
};

#pragma once
#include "engine/Names.h"
#include "game/features/raids/PlunderBattleCombatRecordModel.h"

// The page with the history of raids, by the player and on his island. From here he can fight these opponents again.
class PlunderBattleCombatRecordUI : public Component {
public:
    void Created() override;
    void Init();

private:
    void Show(BattleCombatRecordEnum type);

    Button *FIELD(attackRecordButton), *FIELD(defenceRecordButton);
    Node* FIELD(layoutTransform);  // shown while the history is empty
    ListView* FIELD(recordList);
    BattleCombatRecordEnum currentState = BattleCombatRecordEnum::Attack;
};

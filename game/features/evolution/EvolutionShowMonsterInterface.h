#pragma once
#include "engine/Names.h"
#include "game/features/evolution/EvolutionModel.h"

class EvolutionMonsterShowItem;
class MonsterStage;

// Shows one evolution: the dragon that results, what the evolution takes, and the button that starts it.
class EvolutionShowMonsterInterface : public Component {
public:
    void Created() override;

    // `callback` runs after each evolution that was started here and has succeeded. With cmdId 0 this is a
    // demonstration: everything needed seems to be there, but the button starts nothing.
    void InitData(int32_t cmdId, EvolutionMonsterShowInterfaceData data, std::function<void()> callback = {});
    void GuideAnimation();  // plays the animation of an evolution without starting one
    void GuideHide();
    bool ShowEvolutionButton() const;
    bool IsEvolving() const { return isEvolving; }  // until the server has answered; the panel stays open meanwhile

    Button* FIELD(EnvloveButton);

private:
    bool IsDemonstration() const { return cmdId == 0; }
    void EvloveButtonStatusChange();
    void OnEnvloveButtonClick();
    void EvolutionOver(const EvolutionMonsterShowInterfaceData& data, bool isSucceed);

    MonsterStage* FIELD(stage);
    Button* FIELD(resultButton);  // over a result that is a thing; opens its description
    Image *FIELD(qualityIcon), *FIELD(rewardIcon), *FIELD(evolveButtonImage);
    Label *FIELD(rewardNameText), *FIELD(EnvloveButtonText);
    Node* FIELD(parAdvance);  // rays behind the result, while the evolution runs
    std::vector<EvolutionMonsterShowItem*> FIELD(monsterShowList);
    std::vector<Node*> FIELD(addIconList);  // plus signs between the entries of monsterShowList

    int32_t cmdId = 0;
    EvolutionMonsterShowInterfaceData evolutionData;
    std::function<void()> callback;
    bool isEvolving = false;
};

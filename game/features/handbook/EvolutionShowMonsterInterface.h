#pragma once
#include "engine/Names.h"
#include "game/features/handbook/EvolutionModel.h"

class EvolutionMonsterShowItem;
class MonsterStage;

// One evolution: the monster that comes out of it, what it takes, and the button that begins it.
class EvolutionShowMonsterInterface : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    // The callback runs after each evolution that succeeded here. Without a request's number it is a demonstration, for
    // which everything is there.
    void InitData(int32_t cmdId, EvolutionMonsterShowInterfaceData data, std::function<void()> callback = {});
    void GuideAnimation();  // as an evolution looks, without any
    void GuideHide();
    bool ShowEvolutionButton() const;

    Button* EnvloveButton = nullptr;

private:
    bool IsDemonstration() const { return cmdId == 0; }
    void EvloveButtonStatusChange();
    void OnEnvloveButtonClick();
    void EvolutionOver(const EvolutionMonsterShowInterfaceData& data, bool isSucceed);

    MonsterStage* stage = nullptr;
    Image *qualityIcon = nullptr, *rewardIcon = nullptr, *evolveButtonImage = nullptr;
    Label *rewardNameText = nullptr, *rewardLevelText = nullptr, *EnvloveButtonText = nullptr;
    Node* parAdvance = nullptr;
    std::vector<EvolutionMonsterShowItem*> monsterShowList;
    std::vector<Node*> addIconList;  // the plus signs between them

    int32_t cmdId = 0;
    EvolutionMonsterShowInterfaceData evolutionData;
    std::function<void()> callback;
    bool isEvolving = false;
};

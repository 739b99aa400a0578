#pragma once
#include "engine/Names.h"

class PolygonImage;
namespace engine {
class Skeleton;
}

// A kind of monster, alive: it hovers over its stage, and attacks when it is touched. Beside it stands what it can do.
class MonsterShowcase : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void Show(int32_t kind, const std::string& name);
    void SetTitle(const std::string& name);
    void OnMonsterActionButtonClick();

private:
    void PlayIdle();

    Label *titleText = nullptr, *levelText = nullptr, *qualityText = nullptr, *typeText = nullptr, *desText = nullptr;
    Image *qualityImage = nullptr, *typeImage = nullptr;
    Button* monsterActionButton = nullptr;
    Node* modelHolder = nullptr;
    engine::Skeleton* currentMapObject = nullptr;
    std::vector<Label*> figureTitles, figureValues;
    PolygonImage* diagram = nullptr;

    Tween floating;
    bool isPlayingAttackAnimation = false;
};

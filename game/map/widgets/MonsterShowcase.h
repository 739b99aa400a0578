#pragma once
#include "engine/Names.h"

class MonsterStage;
class PolygonImage;

// Shows a kind of dragon on a stage, with its abilities beside it.
class MonsterShowcase : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void Show(int32_t kind, const std::string& name);
    void SetTitle(const std::string& name);

    MonsterStage* stage = nullptr;

private:
    Label *titleText = nullptr, *levelText = nullptr, *qualityText = nullptr, *typeText = nullptr, *desText = nullptr;
    Image *qualityImage = nullptr, *typeImage = nullptr;
    std::vector<Label*> figureTitles, figureValues;
    PolygonImage* diagram = nullptr;
};

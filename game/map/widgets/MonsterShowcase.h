#pragma once
#include "engine/Names.h"

class MonsterStage;
class PolygonImage;

// Shows a kind of dragon on a stage, with its abilities beside it.
class MonsterShowcase : public Component {
public:
    void Created() override;

    void Show(int32_t kind, const std::string& name);
    void SetTitle(const std::string& name);

    MonsterStage* FIELD(stage);

private:
    Label *FIELD(titleText), *FIELD(levelText), *FIELD(qualityText), *FIELD(typeText), *FIELD(desText);
    Image *FIELD(qualityImage), *FIELD(typeImage);
    std::vector<Label*> FIELD(figureTitles), FIELD(figureValues);
    PolygonImage* FIELD(diagram);
};

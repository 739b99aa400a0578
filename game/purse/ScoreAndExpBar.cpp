#include "game/purse/ScoreAndExpBar.h"

#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/Words.h"

COMPONENT(ScoreAndExpBar)

constexpr float besideLimit = -99, alone = -72;  // where the number ends

void ScoreAndExpBar::Created()
{
    PlayerData::Event_ExpChanged().Add(this, [this](int32_t) { RefreshValueWithAnimation(); });
    GlobalVariable::Event_GameStateChange().Add(this, [this](GameState) { RefreshValueWithoutAnimation(); });
    RefreshValueWithoutAnimation();
}

void ScoreAndExpBar::RefreshValueWithoutAnimation() { Refresh(0); }

void ScoreAndExpBar::RefreshValueWithAnimation() { Refresh(0.3f); }

void ScoreAndExpBar::Refresh(float seconds) { ShowLevel(PlayerData::CurrentExp(), PlayerModel::NeededExp(), seconds); }

void ScoreAndExpBar::ShowLevel(int32_t reached, int32_t needed, float seconds)
{
    if (limit != needed) {  // a new level begins with an empty bar
        limit = needed;
        slider->SetValueWithOutAnimation(0);
        scoreValueText->SetText("0");
    }
    float fill = needed ? std::min(float(reached) / float(needed), 1.f) : 1;
    seconds > 0 ? slider->SetValue(fill) : slider->SetValueWithOutAnimation(fill);
    scoreTitleText->node->SetActive(needed);
    scoreTitleText->SetText(Format(" / {0}", needed));
    scoreValueText->node->area->SetPivot({1, 0.5f});  // so that it swells to the left, away from the other text
    Anchored.x.set(*scoreValueText->node, needed ? besideLimit : alone);
    RollTo(reached, needed ? seconds : 0);  // a number that still rolls would replace the words
    if (!needed) scoreValueText->SetText(Words::LevelMax);
}

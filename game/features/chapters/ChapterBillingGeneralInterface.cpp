#include "game/features/chapters/ChapterBillingGeneralInterface.h"

#include "engine/scene/Area.h"
#include "game/features/chapters/ChapterAnalytics.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/presentation/AnimMgr.h"

FIELDS(ChapterBillingGeneralInterface, Component, baseScoreIcon, scoreIcon, baseScoreNameText, baseScoreValueText,
       scoreNameText, scoreValueText, continueButton)

void ChapterBillingGeneralInterface::Created()
{
    continueButton->click.Add(this, [this] {
        ChapterAnalytics::ChapterAutoGuideEvent("GUIDE_Chapter_{0}_Billing_Click_Continue_Button");
        Event_GeneralModelContinueButtonClick.Raise();
    });
}

// Makes the label as wide as its number. A wider label would grow to one side and over the picture beside it.
static void FitToNumber(const Label& value)
{
    constexpr float left = 120, room = 8;
    float width = value.PreferredSize().x + room;
    value.node->area->SetSize({width, value.node->area->Size().y});
    Anchored.set(*value.node, {left + width / 2, Anchored.get(*value.node).y});
}

void ChapterBillingGeneralInterface::PlayAnimation(bool isWon)
{
    node->SetActive(true);
    baseScoreValueText->SetText(engine::ToText(ChapterModel::CurrentChapterInfo()->maximum_pass_count));
    scoreValueText->SetText(engine::ToText(ChapterModel::ChapterScore()));
    for (const Label* value : {baseScoreValueText, scoreValueText}) FitToNumber(*value);
    if (isWon) scoreValueText->SetText("0");  // ScoreAnimation counts up
    for (engine::Drawing* one : std::initializer_list<engine::Drawing*>{
             baseScoreIcon, scoreIcon, baseScoreNameText, baseScoreValueText, scoreNameText, scoreValueText}) {
        Tweens::Kill(one);
        Alpha.set(*one, isWon ? 0 : 1);
    }
    if (!isWon) return;
    continueButton->Rest();  // until it has popped up
    AnimMgr::PlayerChapterOverContinueButton(continueButton->node, Alive(this, [this] { ScoreAnimation(); }));
}

// The best score appears first, then the score of this run, which counts up.
void ChapterBillingGeneralInterface::ScoreAnimation()
{
    constexpr float quick = 0.115f;
    Node *best = baseScoreValueText->node, *now = scoreValueText->node;
    Sequence show;
    show.Append(Tweens::To(baseScoreIcon, Alpha, 1, quick)).Join(Tweens::To(baseScoreNameText, Alpha, 1, quick));
    show.Wait(0.2f);
    show.Append(Tweens::To(baseScoreValueText, Alpha, 1, quick)).Join(Tweens::To(best, Scale, 1.5f, quick));
    show.Append(Tweens::To(best, Scale, 1, 0.085f)).Wait(0.25f);
    show.Append(Tweens::To(scoreIcon, Alpha, 1, quick)).Join(Tweens::To(scoreNameText, Alpha, 1, quick));
    show.Wait(0.15f);
    show.Append(Tweens::To(scoreValueText, Alpha, 1, 0.235f)).Join(Tweens::To(now, Scale, 1.5f, 0.15f));
    show.Append(AnimMgr::PlayNumberAnimation(scoreValueText, 0, ChapterModel::ChapterScore(), 0.585f));
    show.Append(Tweens::To(now, Scale, 1, 0.165f));
}

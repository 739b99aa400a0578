#include "game/features/tutorial/TutorialResponse.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/audio/SoundMgr.h"
#include "game/storage/PlayerProfile.h"
#include "game/ui/TypedText.h"
#include "game/ui/UIMgr.h"

FIELDS(TutorialResponse, Component, megText, completeButton, dialogueMask, NextList, PreviousList)

void TutorialResponse::Created()
{
    if (PlayerProfile::LoadFristTutorialUIOpen() == 0) {
        AnalyticsModel::UserDefineEvent(SelfEvent::FRIST_TUTORIAL_UI_OPEN);
        PlayerProfile::SaveFristTutorialUIOpen(1);
    }
}

void TutorialResponse::OnTake()
{
    for (Button* button : NextList) button->click.Add(this, [this] { Event_Next.Raise(); });
    for (Button* button : PreviousList) button->click.Add(this, [this] { Event_Previous.Raise(); });
    completeButton->click.Add(this, [this] { megText->Complete(); });
}

void TutorialResponse::StartPlayAnimation(const std::string& words)
{
    ShowButtons(false);
    megText->Write(words, engine::Alive(this, [this] { ShowButtons(true); }));
}

// Grows as panels do. PlayUIAnimation would add its mask to the variants of the dialogue.
void TutorialResponse::PopUp()
{
    SoundMgr::PlayUIOpen();
    Tweens::To(node, Scale, 1, 0.25f).From(0.4f).Ease(UIMgr::AppearCurve());
    Tweens::To(dialogueMask, Alpha, 1, 1).From(0);
}

void TutorialResponse::ShowButtons(bool shown)
{
    completeButton->node->SetActive(!shown);
    for (const auto* list : {&NextList, &PreviousList}) {
        bool hasStep = list == &NextList || hasPrevious;
        for (Button* button : *list) {
            auto* group = button->node->GetOrAdd<Group>();
            group->alpha = !shown ? 0 : hasStep ? 1 : 0.5f;
            group->interactable = hasStep;
        }
    }
}

#include "game/features/festivals/MajorFestivalPopUpsUICtrl.h"

#include "game/audio/SoundMgr.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(MajorFestivalPopUpsUICtrl)

void MajorFestivalPopUpsUICtrl::Open(bool hasGlory)
{
    // The window that sells the pass would cover the celebration, so that window calls Open once it has closed.
    if (UIMgr::IsOpen(UIDef::MajorFestivalActivateGloryUI)) return;
    // In the queue, the celebration waits until no popup of rewards covers it. One is enough for several levels.
    CommonObjectMgr::RemoveUIToList(UIDef::MajorFestivalPopUpsUI);
    CommonObjectMgr::AddUIToList(UIDef::MajorFestivalPopUpsUI, [hasGlory] {
        auto* panel = UIMgr::ShowUI<MajorFestivalPopUpsUICtrl>(UIDef::MajorFestivalPopUpsUI);
        if (panel) panel->Fill(hasGlory);
    });
}

void MajorFestivalPopUpsUICtrl::Fill(bool hasGlory)
{
    iconImage->sprite = Sprites::Get(hasGlory ? "MF_icon2" : "MF_icon");
    lightImage->sprite = Sprites::Get(hasGlory ? "MF_Levelup" : "MF_Levelup2");
    levelUpGroup->SetActive(false);
    celebration.Kill();  // another panel may have closed this one early
    PlayUIAnimation(panel, UIAnimationEnum::Appear).OnUIComplete([this] { PlayLevelUp(); });
}

// The badge pops up, a flash of light shrinks onto it, and the words appear.
void MajorFestivalPopUpsUICtrl::PlayLevelUp()
{
    levelValueText->SetText(engine::ToText(MajorFestivalsModel::FestivalsLevel()));
    levelUpGroup->SetActive(true);
    Node *icon = iconImage->node, *light = lightImage->node;
    for (Node* one : {icon, levelValueText->node, levelUpText->node}) one->SetScale(0);
    light->SetScale(10);
    lightImage->SetColor({1, 1, 1, 0});
    alpaGroup->alpha = 0;

    Sequence show;
    show.Append(Tweens::To(icon, Scale, 1.1f, 0.1f)).Call(this, [] { SoundMgr::PlayCheck(); });
    show.Append(Tweens::To(icon, Scale, 1, 0.1f));
    show.Append(Tweens::To(light, Scale, 1, 0.15f));
    show.Join(Tweens::To(lightImage, Alpha, 1, 0.1f)).Join(Tweens::To(alpaGroup, Alpha, 1, 0.1f).Delay(0.1f));
    show.Append(Tweens::To(lightImage, Alpha, 0, 0.5f)).Wait(0.8f);
    for (Node* words : {levelValueText->node, levelUpText->node}) {
        show.Insert(0.25f, Tweens::To(words, Scale, 1.3f, 0.2f));
        show.Insert(0.45f, Tweens::To(words, Scale, 1, 0.2f));
    }
    celebration = show.OnComplete(this, [this] { Hide(); });
}

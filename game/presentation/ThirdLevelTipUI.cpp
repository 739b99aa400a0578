#include "game/presentation/ThirdLevelTipUI.h"

#include "game/presentation/AnimMgr.h"
#include "game/presentation/SoundMgr.h"

FIELDS(ThirdLevelTipUI, Component, canvasGroup, text)

void ThirdLevelTipUI::Show(const std::string& des)
{
    sequence.Kill();
    text->SetText(des);
    node->SetActive(true);
    canvasGroup->node->SetScale(1);
    canvasGroup->alpha = 0.5f;
    SoundMgr::PlayError();
    sequence = AnimMgr::ThirdLevelTipAnimation(canvasGroup, [this] { node->SetActive(false); });
}

void ThirdLevelTipUI::Clear()
{
    sequence.Kill();
    node->SetActive(false);
}

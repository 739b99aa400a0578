#include "game/presentation/ThirdLevelTipUI.h"

#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/presentation/AnimMgr.h"

COMPONENT(ThirdLevelTipUI)

constexpr float narrowest = 150, widest = 1000, besideWords = 90;  // limits of the text's width; the toast's margins

void ThirdLevelTipUI::Show(const std::string& des)
{
    Debug::Log("ShowTipTip");
    sequence.Kill();
    text->SetText(des);
    float width = std::clamp(text->PreferredSize().x, narrowest, widest);
    Size.x.set(*text->node, width);
    Size.x.set(*canvasGroup->node, width + besideWords);
    node->SetActive(true);
    canvasGroup->node->SetScale(1);
    canvasGroup->alpha = 0.5f;
    SoundMgr::PlayError();
    sequence = AnimMgr::ThirdLevelTipAnimation(canvasGroup, *text, [this] { node->SetActive(false); });
}

void ThirdLevelTipUI::Clear()
{
    sequence.Kill();
    node->SetActive(false);
}

#include "game/presentation/SecondlevelTipUI.h"

#include "game/presentation/AnimMgr.h"

FIELDS(SecondlevelTipUI, Component, text)

void SecondlevelTipUI::Show(const std::string& des)
{
    text->SetText(des);
    if (tweenSequence.Running()) return tweenSequence.Restart();
    node->SetActive(true);
    tweenSequence = AnimMgr::SecondLevelTipAnimation(text, [this] { node->SetActive(false); });
}

void SecondlevelTipUI::Clear()
{
    tweenSequence.Kill();
    node->SetActive(false);
}

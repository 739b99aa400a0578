#include "game/presentation/SecondlevelTipUI.h"

#include "game/presentation/AnimMgr.h"

FIELDS(SecondlevelTipUI, Component, text, plate)

constexpr float besideWords = 70;

void SecondlevelTipUI::Update() { plate->SetColor(plate->GetColor().WithAlpha(text->GetColor().a)); }

void SecondlevelTipUI::Show(const std::string& des)
{
    text->SetText(des);
    Size.x.set(*plate->node, text->PreferredSize().x + besideWords);
    if (tweenSequence.Running()) return tweenSequence.Restart();
    node->SetActive(true);
    tweenSequence = AnimMgr::SecondLevelTipAnimation(text, [this] { node->SetActive(false); });
}

void SecondlevelTipUI::Clear()
{
    tweenSequence.Kill();
    node->SetActive(false);
}

#include "game/presentation/SecondlevelTipUI.h"

#include "game/presentation/AnimMgr.h"

COMPONENT(SecondlevelTipUI)

constexpr Vec2 aroundWords{70, 24};

void SecondlevelTipUI::Update() { plate->SetColor(plate->GetColor().WithAlpha(text->GetColor().a)); }

void SecondlevelTipUI::Show(const std::string& des)
{
    text->SetText(des);
    plate->node->area->SetSize(text->PreferredSize() + aroundWords);
    tweenSequence.Kill();
    node->SetActive(true);
    tweenSequence = AnimMgr::SecondLevelTipAnimation(text, [this] { node->SetActive(false); });
}

void SecondlevelTipUI::Clear()
{
    tweenSequence.Kill();
    node->SetActive(false);
}

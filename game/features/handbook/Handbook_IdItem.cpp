#include "game/features/handbook/Handbook_IdItem.h"

FIELDS(Handbook_IdItem, HandbookItem, contentObject, unlockBackground, rarityIcon, levelText, newUnlockVFX, shadows,
       nextImage)

void Handbook_IdItem::FlipToFront()
{
    canClickContent->SetActive(false);
    unlockContent->SetActive(true);
    newUnlockVFX->SetActive(true);
}

void Handbook_IdItem::FlipToBack()
{
    canClickContent->SetActive(true);
    unlockContent->SetActive(false);
}

void Handbook_IdItem::ShowShadow()
{
    for (Node* shadow : shadows) shadow->SetActive(true);
}

void Handbook_IdItem::HideShadow()
{
    for (Node* shadow : shadows) shadow->SetActive(false);
}

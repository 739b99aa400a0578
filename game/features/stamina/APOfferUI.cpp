#include "game/features/stamina/APOfferUI.h"

#include "game/core/PlayerData.h"
#include "game/features/stamina/StaminaPurchase.h"
#include "game/purse/ComUtil.h"
#include "game/purse/CurrencyNotEnoughUI.h"

COMPONENT(APOfferUI)

void APOfferUI::OnCreate()
{
    diamondButton->click.Add(this, &APOfferUI::OnDiamondButtonClick);
    PlayerData::Event_ActionPowerChanged().Add(this, [this](int32_t) { RefreshShow(); });
}

int32_t APOfferUI::Supplement() const { return std::max(WantedAP() - PlayerData::CurrentAP(), 0); }

void APOfferUI::RefreshShow()
{
    int32_t supplement = Supplement(), needGem = StaminaPurchase::Price(supplement);
    countText->SetText(engine::ToText(supplement));
    diamondCount->SetText(Format("{0} {1}", ComUtil::Expression_Gem, needGem));
    ComUtil::SetCurrencyCount(DirectModificationDataID::Gem, needGem, diamondCount);  // sets only the colour
    diamondButton->interactable = supplement > 0;
    diamondImage->sprite = Sprites::Get(supplement > 0 ? "btn_gold" : "btn_grey");
}

void APOfferUI::OnDiamondButtonClick()
{
    int32_t supplement = Supplement();
    Hide();
    if (PlayerData::CurrentGem() >= StaminaPurchase::Price(supplement)) {
        Buy(supplement);
    } else {
        CurrencyNotEnoughUI::Open(DirectModificationDataID::Gem);
    }
}

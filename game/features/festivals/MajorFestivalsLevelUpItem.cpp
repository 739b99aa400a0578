#include "game/features/festivals/MajorFestivalsLevelUpItem.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/features/festivals/MajorFestivalGloryModel.h"
#include "game/features/festivals/MajorFestivalsLotteryUI.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/purse/ComUtil.h"
#include "game/tables/FestivalRows.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(MajorFestivalsLevelUpItem, Component, BuyButton, badge, DesText, LevelText, DiamondText, discountDiamondText)

void MajorFestivalsLevelUpItem::Created()
{
    BuyButton->click.Add(this, [this] {
        AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_BUY_LEVEL_UI_CLICK_BUY_LEVEL_BUTTON_COUNT,
                                        engine::ToText(data->id));
        Event_BuyLevelUpButtonClick.Raise(*data);
    });
    // The celebration of a level closes by itself, and the player may still be tapping it away.
    UIMgr::Event_UIHide().Add(this, [this](UIBase* panel) {
        if (panel->Name() == UIDef::MajorFestivalPopUpsUI) BuyButton->Rest(1);
    });
}

void MajorFestivalsLevelUpItem::SetData(const PassportLevelData* offer)
{
    data = offer;
    node->SetActive(data != nullptr);
    if (!data) return;
    LevelText->SetText(engine::ToText(data->num));
    DiamondText->SetText(engine::ToText(data->costGem));
    discountDiamondText->SetText(engine::ToText(data->originalPrice));
}

void MajorFestivalsLevelUpItem::Refresh()
{
    if (!data) return;
    badge->sprite = Sprites::Get(MajorFestivalGloryModel::GloryPlayer() ? "MF_icon2" : "MF_icon");
    BuyButton->interactable = !MajorFestivalsModel::IsBuyingLevels();
    ComUtil::SetCurrencyCount(DirectModificationDataID::Gem, data->costGem, DiamondText,
                              MajorFestivalsLotteryUI::inGems);
    int32_t reached = std::min(MajorFestivalsModel::FestivalsLevel() + data->num, MajorFestivalsModel::MaxLevel());
    constexpr int32_t upToLevel = 31200030;
    DesText->SetText(upToLevel, reached);
}

#include "game/features/festivals/MajorFestivalsBuyTicket.h"

#include "engine/ui/Pointer.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/PlayerData.h"
#include "game/features/festivals/MajorFestivalsLotteryModel.h"
#include "game/features/festivals/MajorFestivalsLotteryUI.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/purse/ComUtil.h"
#include "game/purse/CurrencyNotEnoughUI.h"
#include "game/purse/GemBar.h"
#include "game/purse/ShopWindow.h"
#include "game/tables/FestivalRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIAnimation.h"

COMPONENT(MajorFestivalsBuyTicket)

static const LotteryPriceData* PackAt(size_t place)
{
    return TableDataMgr::GetSingleLotteryPriceData(int32_t(place) + 1);
}

void MajorFestivalsBuyTicket::Created()
{
    packs = {
        {ticketOneMountText, costOneDiamondText, costOneNormolDiamondText, buyOneButton},
        {ticketTwoMountText, costTwoDiamondText, costTwoNormolDiamondText, buyTwoButton},
        {ticketThreeMountText, costThreeDiamondText, costThreeNormolDiamondText, buyThreeButton},
    };
    for (size_t i = 0; i < packs.size(); i++) {
        const LotteryPriceData* row = PackAt(i);
        if (!row) continue;
        packs[i].count->SetText(Format("x{0}", row->num));
        packs[i].price->SetText(engine::ToText(row->costGem));
        packs[i].before->SetText(engine::ToText(row->originalPrice));
        packs[i].buy->click.Add(this, [this, row] { Buy(*row); });
    }
    for (Image* picture : ticketItemImageList) {
        picture->node->GetOrAdd<engine::PointerEvents>()->down.Add(
            this, [](const engine::Pointer&) { MapObjectMsgUI::Open(DirectModificationDataID::ActivityTicket); });
    }
    closeTicketButton->click.Add(this, [this] { node->SetActive(false); });
    gemBarButton->click.Add(this, [] { ShopWindow::Open(ShopTag::PaidGoodsShop); });
    PlayerData::Event_DiamondChange().Add(this, [this](int32_t) { Refresh(); });
    MajorFestivalsLotteryModel::Event_RefreshData().Add(this, &MajorFestivalsBuyTicket::Refresh);
}

void MajorFestivalsBuyTicket::InitUI()
{
    node->SetActive(true);
    PlayUIAnimation(panel, UIAnimationEnum::Appear).SetMaskEnable(false).SetScaleIntervalValue(1, 1);
    int32_t month = MajorFestivalsModel::GloryMonth();
    const int32_t festivalTickets = MajorFestivalsModel::GetTextID(31200031);
    titleText->SetText(festivalTickets);
    for (size_t i = 0; i < ticketItemImageList.size(); i++) {
        ticketItemImageList[i]->sprite = Sprites::Get(Format("{0}_{1:D2}", i + 1, month));
    }
    for (Image* icon : ticketIconImageList) icon->sprite = Sprites::Get(Format("4_{0:D2}", month));
    gemBar->RefreshValueWithoutAnimation();
    Refresh();
    AppearBuyTicketAnimation();
}

void MajorFestivalsBuyTicket::Refresh()
{
    lotteryTicketMountText->SetText(engine::ToText(MajorFestivalsLotteryModel::TicketMount()));
    for (size_t i = 0; i < packs.size(); i++) {
        const LotteryPriceData* row = PackAt(i);
        if (!row) continue;
        const auto& [count, price, before, buy] = packs[i];
        ComUtil::SetCurrencyCount(DirectModificationDataID::Gem, row->costGem, price, MajorFestivalsLotteryUI::inGems);
        if (i > 0) before->SetColor(price->GetColor());  // that of the first pack never turns red
    }
}

void MajorFestivalsBuyTicket::Buy(const LotteryPriceData& pack)
{
    AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_BUY_LOTTERY_TICKET_UI_BUY_TICKET_BUTTON_COUNT,
                                    engine::ToText(pack.id));
    if (!MajorFestivalsLotteryModel::RequestBuyTicket(pack)) CurrencyNotEnoughUI::Open(DirectModificationDataID::Gem);
}

// The packs pop up one after the other, then light runs down over them.
void MajorFestivalsBuyTicket::AppearBuyTicketAnimation()
{
    for (size_t i = 0; i < imageList.size(); i++) {
        Node* card = imageList[i];
        Tweens::Kill(card);
        card->SetScale(0);
        Sequence pop;
        pop.Wait(0.1f * float(i)).Append(Tweens::To(card, Scale, 1.1f, 0.1f));
        pop.Append(Tweens::To(card, Scale, 0.95f, 0.1f)).Append(Tweens::To(card, Scale, 1, 0.1f));
    }
    for (Node* light : slipImageList) {
        Tweens::Kill(light);
        Anchored.set(*light, {0, 390});
        auto* picture = light->Get<Image>();
        picture->SetColor(Color::Hex(0x65B5ED, 0));
        Sequence run;
        run.Insert(0.3f, Tweens::To(light, Anchored.y, -390, 0.5f));
        run.Insert(0.3f, Tweens::To(picture, Alpha, 0.6f, 0.15f));
        run.Insert(0.45f, Tweens::To(picture, Alpha, 0.8f, 0.15f));
        run.Insert(0.6f, Tweens::To(picture, Alpha, 0, 0.15f));
    }
}

#include "game/ui/UIDef.h"

#include <unordered_map>
#include <vector>

#include "game/ui/LayerDef.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIMgr.h"

namespace {

struct Depth {
    int32_t depth;
    std::vector<std::string_view> panels;
};

const std::unordered_map<std::string_view, int32_t>& Depths()
{
    static const auto depths = [] {
        using U = UIDef;
        const Depth groups[] = {
            {1000, {U::ChapterSceneUI, U::ChapterSelectUI, U::MainUI, U::MajorFestivalsUI}},
            {1001,
             {U::APEnoughUI,
              U::APFullUI,
              U::APNotEnoughTutorialUI,
              U::APNotEnoughUI,
              U::APNotFullUI,
              U::AdvancedAreaUnlockTipUI,
              U::AncientGodGuideUI,
              U::AvatarUI,
              U::BuySpecialUI,
              U::ChapterBillingPageUI,
              U::LimitedTimePackageUI,
              U::MailUI,
              U::MonsterPowerUnlockTipUI,
              U::PlunderUI,
              U::QitianleUI,
              U::SkipTimeUI,
              U::TaskStarUI,
              U::TaskUI,
              U::UserInforUI,
              U::VIPUI}},
            {1002, {U::FAQUI, U::LeagueBossUI, U::PlunderInProgressUI}},
            {1003, {U::HandbookUI, U::ItemInfoUI, U::LeaderboardUI, U::LeagueUI, U::PlunderSettlementUI}},
            {1004,
             {U::AllActivityUI, U::ChatUI, U::ConsumptionActivityUI, U::EvolutionGuideUI, U::EvolutionaryUI,
              U::MajorFestivalsEntranceUI, U::MapMgrTipCtrl, U::MonsterHandbookUI, U::RankChestReceiveUI}},
            {1005,
             {U::BigSceneActivityRewardUI, U::HandBookRewardUI, U::MajorFestivalsLotteryUI, U::PlunderInitialPromptUI}},
            {1006, {U::InGameMajorFestivalsAccouncementUI}},
            {1007, {U::WeekCardUI}},
            {1008, {U::NoviceWelfareUI}},
            {1009, {U::EvolutionActivityUI}},
            {1015,
             {U::EvolutionaryGetRewardUI, U::ExchangeActivityRewardUI, U::ExchangeActivityUI,
              U::MajorFestivalGloryRewardUI, U::ModifyNameIntroduceUI, U::ModifyNameUI, U::PlunderAttributeInterUI,
              U::PurchaseSpecialItemUI}},
            {1018, {U::MajorFestivalsLevelUpUI}},
            {1019, {U::MajorFestivalPopUpsUI, U::ShopUI}},
            {1057,
             {U::AllianceDamageRankingUI, U::EnsureUI, U::HurtInformationUI, U::LeagueDetailUI,
              U::MajorFestivalActivateGloryUI, U::MergeMonsterActivityUI, U::PlayerDetailedInforUI, U::PlayerMsgUI,
              U::ReportPanelUI, U::VideoShowUI}},
            {1099, {U::SellGoodWindowUI}},
            {1101, {U::CurrencyNotEnoughUI, U::DescribeUI, U::NotEnoughDiamondBuyTreasureChestUI, U::RewardShowUI}},
            {1102, {U::MapObjectMsgUI}},
            {1205, {U::LoginUI, U::MainAndChapterSwichUI, U::SegmentChangeUI, U::SettingUI}},
            {1206, {U::ChooseLanguageUI, U::InGameAnnouncementUI, U::RestorePurchaseUI, U::UrgentAnnouncementUI}},
            {1300, {U::AbnormalInfoUI, U::GuideCommentUI, U::SendMailUI}},
            {1301, {U::AutoReconnectUI, U::LinkServerUI, U::PlunderBattleUI}},
            {4010, {U::MonthActivityOverUI, U::MonthlyRewardActivationUI, U::VIPLevelUpUI}},
            {5800, {U::AntiAddictionUI, U::RealNameUI, U::UnderageTipUI}},
            {5900, {U::InformUI, U::NetErrorUI, U::ReConnectUI, U::TipInforUI, U::UpdateVersionUI}},
            {6001, {U::ConfirmUI, U::LargeConfirmUI, U::PrivacyProtectionAgreementUI, U::UserAgreementUI}},
            {6002, {U::QuitGameUI}},
        };
        std::unordered_map<std::string_view, int32_t> all;
        for (const auto& [depth, panels] : groups) {
            for (std::string_view panel : panels) all[panel] = depth;
        }
        return all;
    }();
    return depths;
}

}  // namespace

int32_t UIDef::GetDepth(std::string_view uiName)
{
    auto found = Depths().find(uiName);
    return found == Depths().end() ? 0 : found->second;
}

void UIDef::SetOrderLayer(UIBase& ui, std::string_view uiName)
{
    auto* canvas = ui.node->GetOrAdd<Canvas>();
    ui.node->SetLayer(engine::NodeLayers().Number(GameobjectLayerDef::UI));
    canvas->SetCamera(UIMgr::UICamera());
    canvas->SetSortingLayer(engine::SortingLayers().Number(SortingLayerDef::UI));
    if (int32_t depth = GetDepth(uiName)) canvas->SetOrder(depth);  // the others have their order in the template
}

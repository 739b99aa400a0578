#pragma once
#include <cstdint>
#include <string_view>

class UIBase;

// The names of all panels, and their depths. The depth decides which panel covers which, whatever the order of opening.
class UIDef {
public:
    // Ordinary panels lie below this depth, panels that must cover them all lie above it.
    static constexpr int32_t UI_MAX__DEPTH = 1500;

    static constexpr std::string_view AbnormalInfoUI = "AbnormalInfoUI";
    static constexpr std::string_view AdvancedAreaUnlockTipUI = "AdvancedAreaUnlockTipUI";
    static constexpr std::string_view AllActivityUI = "AllActivityUI";
    static constexpr std::string_view AllianceDamageRankingUI = "AllianceDamageRankingUI";
    static constexpr std::string_view AncientGodGuideUI = "AncientGodGuideUI";
    static constexpr std::string_view AntiAddictionUI = "AntiAddictionUI";
    static constexpr std::string_view APEnoughUI = "APEnoughUI";
    static constexpr std::string_view APFullUI = "APFullUI";
    static constexpr std::string_view APNotEnoughTutorialUI = "APNotEnoughTutorialUI";
    static constexpr std::string_view APNotEnoughUI = "APNotEnoughUI";
    static constexpr std::string_view APNotFullUI = "APNotFullUI";
    static constexpr std::string_view AutoReconnectUI = "AutoReconnectUI";
    static constexpr std::string_view AvatarUI = "AvatarUI";
    static constexpr std::string_view BigSceneActivityRewardUI = "BigSceneActivityRewardUI";
    static constexpr std::string_view BuySpecialUI = "BuySpecialUI";
    static constexpr std::string_view ChapterBillingPageUI = "ChapterBillingPageUI";
    static constexpr std::string_view ChapterSceneUI = "ChapterSceneUI";
    static constexpr std::string_view ChapterSelectUI = "ChapterSelectUI";
    static constexpr std::string_view ChatUI = "ChatUI";
    static constexpr std::string_view ChooseLanguageUI = "ChooseLanguageUI";
    static constexpr std::string_view ConfirmUI = "ConfirmUI";
    static constexpr std::string_view ConsumptionActivityUI = "ConsumptionActivityUI";
    static constexpr std::string_view CurrencyNotEnoughUI = "CurrencyNotEnoughUI";
    static constexpr std::string_view DescribeUI = "DescribeUI";
    static constexpr std::string_view EnsureUI = "EnsureUI";
    static constexpr std::string_view EvolutionActivityUI = "EvolutionActivityUI";
    static constexpr std::string_view EvolutionaryGetRewardUI = "EvolutionGetRewardUI";
    static constexpr std::string_view EvolutionGuideUI = "EvolutionGuideUI";
    static constexpr std::string_view EvolutionaryUI = "EvolutionUI";
    static constexpr std::string_view ExchangeActivityRewardUI = "ExchangeActivityRewardUI";
    static constexpr std::string_view ExchangeActivityUI = "ExchangeActivityUI";
    static constexpr std::string_view FAQUI = "FAQUI";
    static constexpr std::string_view GuideCommentUI = "GuideCommentUI";
    static constexpr std::string_view HandBookRewardUI = "HandbookRewardUI";
    static constexpr std::string_view HandbookUI = "HandbookUI";
    static constexpr std::string_view HurtInformationUI = "HurtInformationUI";
    static constexpr std::string_view InformUI = "InformUI";
    static constexpr std::string_view InGameAnnouncementUI = "InGameAnnouncementUI";
    static constexpr std::string_view InGameMajorFestivalsAccouncementUI = "InGameMajorFestivalsAccouncementUI";
    static constexpr std::string_view ItemInfoUI = "ItemInfoUI";
    static constexpr std::string_view LargeConfirmUI = "LargeConfirmUI";
    static constexpr std::string_view LeaderboardUI = "LeaderboardUI";
    static constexpr std::string_view LeagueBossUI = "LeagueBossUI";
    static constexpr std::string_view LeagueDetailUI = "LeagueDetailUI";
    static constexpr std::string_view LeagueUI = "LeagueUI";
    static constexpr std::string_view LimitedTimePackageUI = "LimitedTimePackageUI";
    static constexpr std::string_view LinkServerUI = "LinkServerUI";
    static constexpr std::string_view LoginUI = "LoginUI";
    static constexpr std::string_view MailUI = "MailUI";
    static constexpr std::string_view MainAndChapterSwichUI = "MainAndChapterSwichUI";
    static constexpr std::string_view MainUI = "MainUI";
    static constexpr std::string_view MajorFestivalActivateGloryUI = "MajorFestivalActivateGloryUI";
    static constexpr std::string_view MajorFestivalGloryRewardUI = "MajorFestivalGloryRewardUI";
    static constexpr std::string_view MajorFestivalPopUpsUI = "MajorFestivalPopUpsUI";
    static constexpr std::string_view MajorFestivalsEntranceUI = "MajorFestivalsEntranceUI";
    static constexpr std::string_view MajorFestivalsLevelUpUI = "MajorFestivalsLevelUpUI";
    static constexpr std::string_view MajorFestivalsLotteryUI = "MajorFestivalsLotteryUI";
    static constexpr std::string_view MajorFestivalsUI = "MajorFestivalsSceneUI";
    static constexpr std::string_view MapMgrTipCtrl = "MapMgrTipUI";
    static constexpr std::string_view MapObjectMsgUI = "MapObjectMsgUI";
    static constexpr std::string_view MergeMonsterActivityUI = "MergeMonsterActivityUI";
    static constexpr std::string_view ModifyNameIntroduceUI = "ModifyNameIntroduceUI";
    static constexpr std::string_view ModifyNameUI = "ModifyNameUI";
    static constexpr std::string_view MonsterDetailUI = "MonsterDetailUI";
    static constexpr std::string_view MonsterHandbookUI = "MonsterHandbookUI";
    static constexpr std::string_view MonsterPowerUnlockTipUI = "MonsterPowerUnlockTipUI";
    static constexpr std::string_view MonthActivityOverUI = "MonthActivityOverUI";
    static constexpr std::string_view MonthlyRewardActivationUI = "MonthlyRewardActivationUI";
    static constexpr std::string_view NetErrorUI = "NetErrorUI";
    static constexpr std::string_view NotEnoughDiamondBuyTreasureChestUI = "NotEnoughDiamondBuyTreasureChestUI";
    static constexpr std::string_view NoviceWelfareUI = "NoviceWelfareUI";
    static constexpr std::string_view PlayerDetailedInforUI = "PlayerDetailedInforUI";
    static constexpr std::string_view PlayerMsgUI = "PlayerMsgUI";
    static constexpr std::string_view PlunderAttributeInterUI = "PlunderAttributeInterUI";
    static constexpr std::string_view PlunderBattleUI = "PlunderBattleUI";
    static constexpr std::string_view PlunderInitialPromptUI = "PlunderInitialPromptUI";
    static constexpr std::string_view PlunderInProgressUI = "PlunderInProgressUI";
    static constexpr std::string_view RewardShowUI = "PlunderRewardUI";
    static constexpr std::string_view PlunderSettlementUI = "PlunderSettlementUI";
    static constexpr std::string_view PlunderUI = "PlunderUI";
    static constexpr std::string_view PrivacyProtectionAgreementUI = "PrivacyProtectionAgreementUI";
    static constexpr std::string_view PurchaseSpecialItemUI = "PurchaseSpecialItemUI";
    static constexpr std::string_view QitianleUI = "QitianleUI";
    static constexpr std::string_view QuitGameUI = "QuitGameUI";
    static constexpr std::string_view RankChestReceiveUI = "RankChestReceiveUI";
    static constexpr std::string_view RealNameUI = "RealNameUI";
    static constexpr std::string_view ReConnectUI = "ReConnectUI";
    static constexpr std::string_view ReportPanelUI = "ReportPanelUI";
    static constexpr std::string_view RestorePurchaseUI = "RestorePurchaseUI";
    static constexpr std::string_view SegmentChangeUI = "SegmentChangeUI";
    static constexpr std::string_view SellGoodWindowUI = "SellGoodWindowUI";
    static constexpr std::string_view SendMailUI = "SendMailUI";
    static constexpr std::string_view SettingUI = "SettingUI";
    static constexpr std::string_view ShopUI = "ShopUI";
    static constexpr std::string_view SkipTimeUI = "SkipTimeUI";
    static constexpr std::string_view TaskStarUI = "TaskStarUI";
    static constexpr std::string_view TaskUI = "TaskUI";
    static constexpr std::string_view TestChapter = "TestChapterUI";
    static constexpr std::string_view TipInforUI = "TipInforUI";
    static constexpr std::string_view UnderageTipUI = "UnderageTipUI";
    static constexpr std::string_view UpdateVersionUI = "UpdateVersionUI";
    static constexpr std::string_view UrgentAnnouncementUI = "UrgentAnnouncementUI";
    static constexpr std::string_view UserAgreementUI = "UserAgreementUI";
    static constexpr std::string_view UserInforUI = "UserInforUI";
    static constexpr std::string_view VideoShowUI = "VideoShowUI";
    static constexpr std::string_view VIPLevelUpUI = "VIPLevelUpUI";
    static constexpr std::string_view VIPUI = "VIPUI";
    static constexpr std::string_view WeekCardUI = "WeekCardUI";

    static int32_t GetDepth(std::string_view uiName);  // 0 for a panel that has its order in the template
    // Gives a new panel its camera, its layers and its depth.
    static void SetOrderLayer(UIBase& ui, std::string_view uiName);
};

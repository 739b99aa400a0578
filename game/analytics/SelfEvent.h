#pragma once
#include <string>

// The events that the game reports about its players. They are sent under the names that they have here.
#define SELF_EVENTS                                                                                                    \
    VIP_LEVEL, CHANGE_AVATAR, CHANGE_FRAME, MODIFY_NAME, SPECIAL_OFFER_PRODUCE, SPECIAL_OFFER_BUY,                     \
        PURCHASE_CHEST_PRODUCE, PURCHASE_CHEST_BUY, MAP_UNLOCK, MAP_BUY, PLUNDER_COUNT, PLUNDER_WIN, PLUNDER_FAIL,     \
        PLUNDER_MATCH_COST, PLUNDER_REFRESH_COST, PLUNDER_SINGLE_MATCH_REFRESH_COUT, PLUNDER_OUTPUT, PLUNDER_LOOSE,    \
        PLUNDER_MATCH_CUP_RECORDING, PLUNDER_COMBAT_POWER_DISTRIBUTION, PLUNDER_TAP_COMBATRECORD, PLUNDER_TAP_ARENA,   \
        PLUNDER_TAP_MAIN, PLUNDER_MATCH_PLAYER, PLUNDER_MATCH_AI, PLUNDER_MATCH_HIGH_WARFARE, PLUNDER_SETTLEMENT,      \
        PLUNDER_STAGE_REWARD, SHEILD_BUY_3, SHEILD_BUY_8, SHEILD_BUY_16, SHEILD_GIVE_UP,                               \
        LEAGUE_TECH_LOW_LEVEL_UPGRADE, LEAGUE_TECH_HIGH_LEVEL_UPGRADE, LEAGUE_APPLY_TOTAL_COUNT,                       \
        LEAGUE_APPLY_ACCEPT_COUNT, LEAGUE_APPLY_REFUSE_COUNT, CHEST_SHOP_BUY_COUNT, CHEST_SHOP_BUY_ITEM,               \
        EGG_SHOP_BUY_COUNT, EGG_SHOP_BUY_ITEM, BUILDING_SHOP_BUY_COUNT, BUILDING_SHOP_BUY_ITEM, LEVEL_SHOP_BUY_COUNT,  \
        VIP_SHOP_REFRESH_COUNT, VIP_SHOP_REFRESH_FREE, VIP_SHOP_BUY_COUNT, VIP_SHOP_OPEN_UI, VIP_SHOP_BUY_ITEM,        \
        LIMIT_SHOP_BUY_COUNT, LIMIT_SHOP_GET_FREE_ITEM, LIMIT_SHOP_BUY_ITEM, AP_BUY_COUNT, AP_BUY_POINT_COUNT,         \
        AP_USE_POINT_COUNT, AP_RECEIVE_POINT_COUNT, LEVEL_FIRST_FINISHED, LEVEL_BUY_DOUBLE_REWARD,                     \
        LEVEL_SHOW_BUY_DOUBLE_REWARD, LEVEL_DROP_CHEST, LEVEL_RECIEVE_CHEST, DIAMOND_BUY_LEVEL_CHEST,                  \
        CHEST_NORMAL_UNLOCK, CHEST_UNLOCK_BY_DIAMOND, TASK_SKIP_COUNT, TASK_FINISH_COUNT, SET_CONTINUE_MERGE_ON,       \
        SET_CONTINUE_MERGE_OFF, SET_AUTO_COLLECT_ON, SET_AUTO_COLLECT_OFF, SET_ENSURE_CLICK_ON, SET_ENSURE_CLICK_OFF,  \
        SET_MUSIC_ON, SET_MUSIC_OFF, SET_SFX_ON, SET_SFX_OFF, SET_OVERLAPPING_ON, SET_OVERLAPPING_OFF, SET_BIND_APPLE, \
        SET_BIND_FACEBOOK, SET_BIND_TWITTER, SET_BIND_WECHAT, SET_CLICK_RATE, SET_CLICK_CONTACT_US, SET_ACTIVITY_ON,   \
        SET_ACTIVITY_OFF, SET_STAGE_CHESTS_ON, SET_STAGE_CHESTS_OFF, SET_SHEID_TIME_ON, SET_SHEID_TIME_OFF,            \
        SET_DAILY_CHEST_ON, SET_DAILY_CHEST_OFF, STARTUP_COMIC, LOADING_PANEL, LOGIN_PANEL, TUTORIAL,                  \
        MAINUI_CLICK_AVATAR, MAINUI_CLICK_VIP, MAINUI_CLICK_TASK, MAINUI_CLICK_LEAGUE, MAINUI_CLICK_PLUNDER,           \
        MAINUI_CLICK_SHIELD, MAINUI_CLICK_CHAPTER, MAINUI_CLICK_MAJORFESTVIALS, MAINUI_CLICK_MONSTER,                  \
        MAINUI_CLICK_ACTIVITY, MAINUI_CLICK_CHAT, MAINUI_CLICK_EXTEND_ON, MAINUI_CLICK_EXTEND_OFF,                     \
        MAINUI_CLICK_FRIEND, MAINUI_CLICK_MAIL, MAINUI_CLICK_HANDBOOK, MAINUI_CLICK_SHOP, MAINUI_CLICK_PURCHASE,       \
        SHOP_TAP_LIMIT, SHOP_TAP_EGG, SHOP_TAP_CHEST, SHOP_TAP_BUILDING, SHOP_TAP_PURCHASE, FRIST_OPEN_ANIMATION,      \
        FRIST_END_ANIMATION, FRIST_LOAD_INTERFACE, FIRST_END_LOAD_INTERFACE, FIRST_BASECAMP_LOAD_INTERFACE,            \
        FIRST_END_BASECAMP_LOAD_INTERFACE, FRIST_REGISTRATIOB_INTERFACE, FRIST_ENTER_LOGININ, FRIST_LOAD_BASE_CAMP,    \
        FRIST_TUTORIAL, FRIST_TUTORIAL_UI_OPEN, FRIST_TUTORIAL_OVER, GUEST_REGISTRATION, THIRDPARTY_REGISTRATION,      \
        THIRDPARTY_BIND, APPLE_REGISTRATION, APPLE_BIND, ENTER_GAME, ALLIANCE_CHAT_MOUNT, WORLD_CHAT_MOUNT,            \
        AREA_CHAT_MOUNT, CHAT_CLICK_FRIEND_AVATAR, CHAT_CLICK_MORE_MSG, CHAT_CLICK_ADD_FRIEND,                         \
        CHAT_CLICK_SHIELD_FRIEND, CHAT_USE_EXPRESSION, RAND_BUTTON_TAP, CHAPTER_BOXBUTTON_CLICK,                       \
        CHAPTER_RECHARGEBUTTON_CLICK, CHAPTER_SKIP_CURRENT_RATE, CHAPTER_AP_BUTTON, BASECAMP_DAILY_CHEST_BUTTON_CLICK, \
        BASECAMP_LEVEL_CHEST_BUTTON_CLICK, RECEIVE_DAILY_WELFARE, CHAPTER_CHECK_TASK_STR, RECEIVE_STAGE_REWARED,       \
        BASECAMP_CHECK_HIGH_AREA, FIRST_IN_CHAPTER_1, FIRST_END_CHAPTER_1, FIRST_IN_CHAPTER_2, FIRST_END_CHAPTER_2,    \
        FIRST_IN_CHAPTER_3, FIRST_END_CHAPTER_3, FIRST_IN_CHAPTER_4, FIRST_END_CHAPTER_4, FIRST_IN_CHAPTER_5,          \
        FIRST_END_CHAPTER_5, FRIST_BUY_CHAPTER_5_DOUBLE_REWARED, UNLOCK_FIRST_PIECE_HIGH_AREA_LEVEL,                   \
        FRIST_RECIVE_DIDAY_CHEST_LEVEL, FRIST_CLICK_GET_CHEST, FRIST_OPEN_DIDAY_CHEST_LEVEL,                           \
        FRIST_PLUNDER_DRAGON_COUNT, FRIST_PLUNDER_EXIT, FRIST_CLICK_TROPHY_BALL, FRIST_DRAGON_ALL_SLEEP_LEVEL,         \
        TWO_DRAGON_ALL_SLEEP_LEVEL, FRIST_SKIP_DRAGON_SLEEP_LEVEL, FRIST_CLICK_HIGH_AREA_LEVEL, BASECAMP_DELETE_ITEM,  \
        BASECAMP_SELL_ITEM, GUIDE_COMMENT_UI_SHOW, GUIDE_COMMENT_CLICK_RECIEVE, GUIDE_COMMENT_CLICK_COMMENT,           \
        GUIDE_COMMENT_CLICK_CONFIRM, GAME_ERROR_UI_SHOW, GAME_SERVER_CLOSE_INFO, GAME_CLICENT_RUN_EX,                  \
        GAME_DATA_GET_TIME_OUT_60S, GENERAL_ACTIVITY_FIRST_IN_CHAPTER, GENERAL_ACTIVITY_CHAPTER_PROGRESS,              \
        GENERAL_ACTIVITY_CLICK_INGAMEANNOUNCEMENT_IN_NOW, GENERAL_ACTIVITY_CLICK_INGAMEANNOUNCEMENT_CLOSE,             \
        GENERAL_ACTIVITY_CLICK_GLORY_REWARD, GENERAL_ACTIVITY_CLICK_IN_CHAPTER, GENERAL_ACTIVITY_CLICK_LUCKY_DRAW,     \
        GENERAL_ACTIVITY_CLICK_SHOP_BUY, GENERAL_ACTIVITY_CLICK_SCENE_GLORY_REWARD_BUTTON,                             \
        GENERAL_ACTIVITY_CLICK_SCENE_TASK_BUTTON, GENERAL_ACTIVITY_CLICK_SCENE_CHAT_BUTTON,                            \
        GENERAL_ACTIVITY_CLICK_SCENE_SHOP_BUTTON, GENERAL_ACTIVITY_CLICK_SKIP_TASK,                                    \
        GENERAL_ACTIVITY_CLICK_BUY_ACTIVITY_BOX, GENERAL_ACTIVITY_GLORY_LEVEL,                                         \
        GENERAL_ACTIVITY_GLORY_UI_CLICK_ORDINARY_REWARD_BUTTON,                                                        \
        GENERAL_ACTIVITY_GLORY_UI_CLICK_ADVANCED_REWARD_BUTTON,                                                        \
        GENERAL_ACTIVITY_GLORY_UI_CLICK_ACTIVATION_GLORY_BUTTON,                                                       \
        GENERAL_ACTIVITY_GLORY_UI_CLICK_ORDINARY_ACTIVATION_BUTTON,                                                    \
        GENERAL_ACTIVITY_GLORY_UI_CLICK_ADVANCED_ACTIVATION_BUTTON, GENERAL_ACTIVITY_ORDINARY_GLORY_ACTIVATION_COUNT,  \
        GENERAL_ACTIVITY_ADVANCED_GLORY_ACTIVATION_COUNT, GENERAL_ACTIVITY_BUY_LEVEL_UI_CLICK_BUY_LEVEL_BUTTON_COUNT,  \
        GENERAL_ACTIVITY_BUY_LEVEL_UI_CLICK_BUY_LEVEL_SUCCEES_COUNT,                                                   \
        GENERAL_ACTIVITY_BUY_LOTTERY_TICKET_UI_BUY_TICKET_BUTTON_COUNT,                                                \
        GENERAL_ACTIVITY_BUY_LOTTERY_TICKET_UI_BUY_TICKET_SUCCEES_COUNT, GENERAL_ACTIVITY_LOTTERY_UI_SINGLE_DRAW,      \
        GENERAL_ACTIVITY_LOTTERY_UI_TEN_CONSECUTIVE_DRAW, GENERAL_ACTIVITY_LOTTERY_REWARD_ID,                          \
        GENERAL_ACTIVITY_LOTTERY_UI_SHOW_REWARD_ITEM_INFO, GENERAL_ACTIVITY_LOTTERY_TICKET_OBTAIN,                     \
        NoviceWelfare_ReceiveReward_Day, NoviceWelfare_ReceiveReward_FromUI, NoviceWelfare_ReceiveReward_FromPanel,    \
        WeekCard_Activate, WeekCard_Click_Label, WeekCard_Click_ActivateButton, WeekCard_ReceiveReward_FromUI,         \
        WeekCard_ReceiveReward_FromPanel, Avatar_Modify, MIRACLE_ITEM, MIRACLE_MONSTER, SHARE_ACTIVITY_CLICK,          \
        EVOLUTIONARYSYSTEM_CLICK_LAND, EVOLUTIONARYSYSTEM_SHOW_UI, EVOLUTIONARYSYSTEM_CLICK_MAT_TIP,                   \
        EVOLUTIONARYSYSTEM_CLICK_MONSTER_TIP, EVOLUTIONARYSYSTEM_EVOLOV_SUCCEES, EVOLUTIONARYSYSTEM_GET_EVOLOV_MAT,    \
        EVOLUTIONARYSYSTEM_CONSUME_MAT, EVOLUTIONARYSYSTEM_ACT_EVOLOV_SUCCEES, EVOLUTIONARYSYSTEM_ACT_CONSUME_MAT,     \
        LimitedPackage_Activate_1, LimitedPackage_Activate_2, LimitedPackage_Activate_3, LimitedPackage_Received_1,    \
        LimitedPackage_Received_2, LimitedPackage_Received_3, LotteryActivity_Lottery, LotteryActivity_Chip_Income,    \
        LotteryActivity_Chip_Expend, MARKET_ACTIVITY_OPEN_UI, MARKET_ACTIVITY_BUY, CHAT_REPORT_CLICK_BUTTON,           \
        CHAT_REPORT_REASON, CHAT_REPORT_EXCLUSIVE, CLICK_OBJECT_DETAIL_ILLUSTRATION_BUTTON,                            \
        CLICK_HAND_BOOK_SKIP_BUTTON, MAJORFESTIVALS_CHAPTER_TOTALTIME_CHAPTER_RUN_TIME, MAINUI_CLICK_HIDE_ALL_BUTTON,  \
        MAINUI_CLICK_SHOW_ALL_BUTTON, MAINUI_ITEM_DES_HIDE_BUTTON, MAINUI_ITEM_DES_SHOW_BUTTON, Registration_Success,  \
        Register_Success_And_Click_Enter_Game_Button, Register_Success_And_Start_Loading_BaseCamp,                     \
        Register_Success_And_Loading_BaseCamp_Completed, Trigger_Guide_ID_30, Trigger_Guide_ID_1070,                   \
        Trigger_Guide_ID_2005, Trigger_Guide_ID_2040, Trigger_Guide_ID_3020, Trigger_Guide_ID_3030,                    \
        Trigger_Guide_ID_14035, Trigger_Guide_ID_14055, Trigger_Guide_ID_14115, Trigger_Guide_ID_14130,                \
        Trigger_Guide_ID_14140, Trigger_Guide_ID_21130, Trigger_Guide_ID_21140, Trigger_Guide_ID_15015,                \
        Trigger_Guide_ID_15025, Trigger_Guide_ID_15050, Click_HandbookReward_Enter_Button,                             \
        Handbook_Reward_Reviceve_Succeed, Handbook_Reward_Reach, CUSTOM_ACTIVITY_APPEAR, CUSTOM_ACTIVITY_BUY,          \
        PLUNDER_MATCH_GO_ON_FIGHTING, PLUNDER_MATCH_GIVE_UP_FIGHTING, PLUNDER_MATCH_WIN_STREAK,                        \
        ExchangeActivity_Create, ExchangeActivity_Complete, ExchangeActivity_Delete,                                   \
        ExchangeActivity_CompleteWithDiamond, ExchangeActivity_CompleteTime, ExchangeActivity_IncreaseLevel,           \
        Video_Fly_AppearCount, Video_Fly_TipCount, Video_Fly_LookCount, Video_Fly_RewardCount, Video_Fly_Look_Fail,    \
        Video_Fly_NoLook_Close, Video_Main_OpenCount, Video_Main_LookCount, Video_Box_OpenCount,                       \
        Video_Box_NoLook_CloseUI, Video_Box_LookButton_Tip, Video_Box_LookFail, Video_Box_Click_MapObject,             \
        Video_Box_SellMapObject, Video_Box_LookCount, Video_Strength_LookCount, Video_Strength_GetStrCount,            \
        MergeActivity_EggAppear, MergeActivity_ProgressAppear, BigSceneActivity_Unlock_Terrain,                        \
        BigSceneActivity_Pass_Time, BigSceneActivity_Shop_Buy, BigSceneActivity_Buy_Box,                               \
        BigSceneActivity_Revecives_Reward, Floating_Exceed_The_Upper_Limit, Player_First_Click_Challenge_Reward_Ball,  \
        Player_Level_Up_3, Player_Level_Up_6, DAILY_RANK_CHEST_BUILD_CLICK_VALUE_CHEST_ID,                             \
        DAILY_RANK_CHEST_UI_SHOW_VALUE_CHEST_ID, DAILY_RANK_CHEST_RECEICE_BUTTON_CLICK_VALUE_CHEST_ID,                 \
        DAILY_RANK_CHEST_RANK_UP_BUTTON_CLICK_VALUE_CHEST_ID, DAILY_RANK_CHEST_ITEM_CLICK_BE_BASE_CAMP_VALUE_CHEST_ID, \
        DAILY_RANK_CHEST_ITEM_SELL_BE_BASE_CAMP_VALUE_CHEST_ID, DAILY_RANK_CHEST_OUTPUT_ITME_VALUE_OUTPUT_ITEM_ID,     \
        PLUNDER_OVER_HURT_STATISTICS, PLUNDER_LINEUP_RESTRAINT_ATTACK, PLUNDER_LINEUP_RESTRAINT_DEFENSE,               \
        PLUNDER_LINEUP_RESTRAINT_BATTLE, League_Technology_HP_Level_Up, League_Technology_Attack_Level_Up,             \
        League_UI_Swich_Title_Button_Click, League_Boss_BeKill, League_Boss_BeAttack_Count,                            \
        League_Boss_BeAttack_Count_For_Diamond, League_Boss_BeAttack_Use_Diamond_Count,                                \
        League_Boss_Attack_Boss_Damage, League_Boss_Click_Boss_Rank_Button, League_Boss_Use_Speed_X2,                  \
        League_Shop_Free_Refresh, League_Shop_UnionCurrency_Refresh, League_Shop_Buy_Item, League_Level_Up,            \
        League_Level_Up_Tip, League_Boss_Click_Worldwide_Button, Plunder_Active_Challenge_Player,                      \
        Majorfeistivals_LuckValue_Stage_Complete, BigSceneActivity_Click_Lottery_Button, EasterEggs_Get_Eggs,          \
        EasterEggs_Eggs_Be_Click, EasterEggs_Get_Reward, Qitianle_JoinTask, Qitianle_OpenTaskUI, Qitianle_FinishTask,  \
        Qitianle_StageRewardRecieve, Qitianle_FinalRewardRecieve, Qitianle_FinalRewardRecieveLevel,                    \
        Qitianle_ActivePoint, Qitianle_FinishTask_PlayerLevel

enum class SelfEvent { SELF_EVENTS };

const std::string& NameOf(SelfEvent event);

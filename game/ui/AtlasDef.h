#pragma once
#include <string_view>

// The names of groups of sprites, for UISpriteAtlasMgr.
struct AtlasDef {
    static constexpr std::string_view Login = "Login";
    static constexpr std::string_view ChapterAtlas = "Chapter";
    static constexpr std::string_view Invade = "Inavde";
    static constexpr std::string_view AllActivity = "AllActivity";
    static constexpr std::string_view AnncouncementsAndMailAtlas = "AnnouncementsAndMail";
    static constexpr std::string_view SettingAtlas = "Setting";
    static constexpr std::string_view Task = "Task";
    static constexpr std::string_view Friend = "Friend";
    static constexpr std::string_view BaseCamp = "BaseCamp";
    static constexpr std::string_view SequenceFrame = "SequenceFrame";
    static constexpr std::string_view Shop = "Shop";
    static constexpr std::string_view UserInfor = "UserInfor";
    static constexpr std::string_view MajorFestivalsActivity = "MajorFestivalsActivity";
    static constexpr std::string_view MajorFestivalsActivity2 = "MajorFestivalsActivity2";
    static constexpr std::string_view MajorFestivalsMapObject = "MajorFestivalsMapObject";
    static constexpr std::string_view PurchaseSpecialItem = "PurchaseSpecialItem";
    static constexpr std::string_view CreatureAvatar = "CreatureAvatar";
    static constexpr std::string_view EvolovSystem = "EvolutionSystem";
    static constexpr std::string_view HandBookUI = "Handbook";
    static constexpr std::string_view AllianceDamageRanking = "AllianceDamageRanking";
    static constexpr std::string_view LeagueUI = "League";
    static constexpr std::string_view MapObjectMsg = "MapObjectMsg";
};

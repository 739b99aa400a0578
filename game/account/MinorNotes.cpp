#include "game/account/MinorNotes.h"

#include "game/account/AntiAddictionMgr.h"
#include "game/storage/AccountData.h"

void MinorNotes::SaveAddictedTime(int32_t seconds)
{
    SaveIntValue(OfAccount("Key_AddictedTime_"), seconds);
    SaveAddictedDate(AntiAddictionMgr::GetBeiJingDay());
}

std::string MinorNotes::OfAccount(std::string_view key)
{
    return std::string(key) + std::to_string(UserAccount().userID);
}

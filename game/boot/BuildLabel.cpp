#include "game/boot/BuildLabel.h"

#include "engine/assets/Settings.h"
#include "game/account/LoginUIModel.h"
#include "game/core/GameConfig.h"

FIELDS(BuildLabel, Component, showsEdition)

void BuildLabel::Started()
{
    LoginUIModel::Event_GetAccountData().Add(this, [this](const AccountData& account) { Show(account.userID); });
    Show(engine::Settings::GetInt("CachedUID"));
}

void BuildLabel::Show(int32_t user)
{
    const GameConfig& config = GameConfig::Get();
    std::string text = Format("{0}_{1}({2})", user, config.Version, config.BuildTimestamp);
    if (showsEdition) text += Format("_{0}", int(config.InternationalVersion));
    node->Get<Label>()->SetText(text);
}

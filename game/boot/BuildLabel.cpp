#include "engine/assets/Settings.h"
#include "engine/Names.h"
#include "game/account/LoginUIModel.h"
#include "game/core/GameConfig.h"

// The label in a corner of the title screen: the player's id, the version and the time of the build. Support asks
// players for these first.
class BuildLabel : public Component {
public:
    void Started() override;

private:
    void Show(int32_t user);

    bool FIELD(showsEdition) = false;  // adds 1 for the international edition, 0 for the Chinese one
};
COMPONENT(BuildLabel)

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

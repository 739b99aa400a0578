#include "game/features/alliance/PlayerShortcutPanel.h"

#include "engine/input/Gestures.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RichText.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/alliance/LeaguePlayerItem.h"
#include "game/features/players/PlayerDetailedInforUICtrl.h"
#include "game/ui/AvatarComponent.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(PlayerShortcutPanel, Component, background, nameText, moreInfoButton, appointButton, kickoutButton)

void PlayerShortcutPanel::Created()
{
    engine::Gestures::Event_FingerDown().Add(this, [this](const engine::Gesture&) {
        auto isPressed = [](const Button* button) { return engine::Pointers::AreOn(*button->node); };
        if (!isPressed(moreInfoButton) && !isPressed(appointButton) && !isPressed(kickoutButton)) Hide();
    });
    appointButton->click.Add(this, [this] {
        Hide();
        Event_OnAppointButtonClick.Raise(userID);
    });
    kickoutButton->click.Add(this, [this] {
        Hide();
        LeagueModel::ClientRequest_KickoutPlayer(userID);
    });
    moreInfoButton->click.Add(this, [this] {
        Debug::Log("按钮点击");
        Hide();
        PlayerDetailedInforUICtrl::AskFor(userID);
    });
}

void PlayerShortcutPanel::ShowUI(LeaguePlayerItem& row)
{
    const LeaguePlayerData& member = row.Data();
    userID = member.userID;
    nameText->SetText(engine::RichText::Escape(member.userName));
    bool isLeader = member.leaderID == PlayerData::UserID();
    appointButton->node->SetActive(isLeader);
    kickoutButton->node->SetActive(isLeader);
    background->sprite = UISpriteAtlasMgr::LoadSprite(isLeader ? "user_operate_panel_bg2" : "user_operate_panel_bg");
    background->SetNativeSize();
    background->node->Get<engine::Layout>()->paddingTop = isLeader ? 10 : 40;

    // The balloon opens to the right of the member's face, at which its tip points.
    background->node->area->SetPivot({-0.2f, 0.5f});
    Vec3 face = row.avatarComponent->node->WorldPosition();
    background->node->SetWorldPosition(face);
    node->SetActive(true);
    background->node->SetScale(0);
    Tweens::To(background->node, Scale, 1, 0.2f);
}

void PlayerShortcutPanel::Hide() { node->SetActive(false); }

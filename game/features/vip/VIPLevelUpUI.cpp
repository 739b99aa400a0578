#include "game/audio/SoundMgr.h"
#include "game/core/PlayerData.h"
#include "game/features/mail/MailModel.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/Words.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIBase.h"

// Celebrates a new VIP level for a few seconds.
class VIPLevelUpUI : public UIBase {
public:
    void OnCreate() override { AnimMgr::PlayRayRotationAnimation({.light1 = light1, .light2 = light2}); }
    void OnShow() override;
    bool GoBack() override { return true; }  // the celebration closes by itself

private:
    Routine Celebrate();

    Node *FIELD(panel), *FIELD(light1), *FIELD(light2);
    Image* FIELD(vipImage);
    Label* FIELD(vipMountText);
    RoutineHandle celebration;
};
COMPONENT(VIPLevelUpUI)

void VIPLevelUpUI::OnShow()
{
    UIBase::OnShow();
    vipImage->sprite = SharedLooks::GetVipSprite(PlayerData::VipLevel());
    vipMountText->SetText(Words::VipLevel, PlayerData::VipLevel());
    celebration.Stop();
    celebration = Run(Celebrate());
    MailModel::RequestMailList();
}

Routine VIPLevelUpUI::Celebrate()
{
    co_await RealSeconds(1);
    VFXMgr::PlayGetObject(vipImage->node->WorldPosition());
    co_await RealSeconds(0.3f);
    SoundMgr::PlayVipUpgrade();
    co_await RealSeconds(2.7f);
    PlayUIAnimation(panel, UIAnimationEnum::Hide).SetScaleIntervalValue(1, 1).OnUIComplete([this] { Hide(); });
}

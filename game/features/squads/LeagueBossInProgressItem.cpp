#include "game/features/squads/LeagueBossInProgressItem.h"

#include "engine/motion/Animator.h"
#include "game/core/Debug.h"
#include "game/map/entities/MapObject.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/SharedLooks.h"

COMPONENT(LeagueBossInProgressItem)

static const Color dark = Color(0, 0, 0, 194 / 255.f);

void LeagueBossInProgressItem::Created()
{
    emptyButton->click.Add(this, [] { Debug::Log("当前点击 没有任何生物上阵（空位置）"); });
}

void LeagueBossInProgressItem::Update()
{
    if (data) ShowBlood();
}

void LeagueBossInProgressItem::SetData(const LineUpDragon& dragon)
{
    if (data) data->Event_IsDieStateChange.Remove(died);
    data = dragon;
    card->SetActive(bool(dragon));
    if (!dragon) return;
    died = dragon->Event_IsDieStateChange.Add(this, [this](bool isDead) { ShowDeath(isDead); });
    InitUI();
}

void LeagueBossInProgressItem::InitUI()
{
    if (!data) return;
    gradeImage->RefreshUI(data->objectdata->id, {.monsterAvatar = true, .playAnimation = true});
    iconImage->sprite = SharedLooks::GetMonsterAvatar(data->objectdata->id);
    battleImage->SetActive(!data->IsDie());
    maskImage->node->SetActive(data->IsDie());
    maskImage->SetColor(dark);
    dieImage->SetActive(data->IsDie());
    ShowBlood();
}

void LeagueBossInProgressItem::ShowBlood()
{
    if (!data->monsterObject) return;
    const Body& body = data->monsterObject->body;
    if (body.MaxHP() > 0) bloodVolume->SetValue(float(body.CurrentHP()) / float(body.MaxHP()));
}

void LeagueBossInProgressItem::ShowDeath(bool isDead)
{
    InitUI();
    if (!isDead) return;
    bloodVolume->SetValue(0);
    Tweens::To(maskImage, Tint, dark, 0.4f).From(Color(0, 0, 0, 0.2f));
    if (auto* mark = dieImage->Get<engine::Animator>()) mark->Play("die");
}

#include "game/features/social/PlayerMsgMask.h"

#include "game/features/social/PlayerMsgUI.h"

FIELDS(PlayerMsgMask, Component)

void PlayerMsgMask::OnPointer(const engine::Pointer&)
{
    if (auto* ui = node->GetAbove<PlayerMsgUI>()) ui->Close();
}

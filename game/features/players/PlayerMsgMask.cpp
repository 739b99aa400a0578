#include "game/features/players/PlayerMsgMask.h"

#include "game/features/players/PlayerMsgUI.h"

FIELDS(PlayerMsgMask, Component)

void PlayerMsgMask::OnPointer(const engine::Pointer&)
{
    if (auto* ui = node->GetAbove<PlayerMsgUI>()) ui->Close();
}

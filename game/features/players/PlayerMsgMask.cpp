#include "engine/Names.h"
#include "engine/ui/Pointer.h"
#include "game/features/players/PlayerMsgUI.h"

// Covers the whole screen behind a player's bubble (PlayerMsgUI); a touch closes the bubble.
class PlayerMsgMask : public Component, public engine::PointerHandler {
public:
    bool Takes(engine::Pointer::Kind kind) const override { return kind == engine::Pointer::Kind::Down; }
    void OnPointer(const engine::Pointer& pointer) override;
};
COMPONENT(PlayerMsgMask)

void PlayerMsgMask::OnPointer(const engine::Pointer&)
{
    if (auto* ui = node->GetAbove<PlayerMsgUI>()) ui->Close();
}

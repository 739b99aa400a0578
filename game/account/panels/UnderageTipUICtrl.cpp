#include "game/account/panels/UnderageTipUICtrl.h"

FIELDS(UnderageTipUICtrl, UIBase, confirmButton)

void UnderageTipUICtrl::OnCreate()
{
    confirmButton->click.Add(this, [this] { Hide(); });
}

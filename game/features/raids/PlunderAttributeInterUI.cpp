#include "game/features/raids/PlunderAttributeInterUI.h"

FIELDS(PlunderAttributeInterUI, UIBase, panel, closeButton)

void PlunderAttributeInterUI::OnCreate()
{
    closeButton->click.Add(this, [this] { HideWith(panel); });
}

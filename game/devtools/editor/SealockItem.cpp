#include "game/devtools/editor/SealockItem.h"

FIELDS(SealockItem, Component, background, indexText)

void SealockItem::SetTextIndex(int32_t id) { indexText->SetText(std::to_string(id)); }
void SealockItem::SetInitColor() { background->SetColor({0.5f, 0.5f, 0.5f}); }
void SealockItem::SetSelectColor() { background->SetColor({1, 0, 0}); }

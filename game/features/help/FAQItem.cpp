#include "game/features/help/FAQItem.h"

#include "engine/scene/Area.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

COMPONENT(FAQItem)

const std::string& FAQData::Title() const { return L10NMgr::Choose(title, title_en); }
const std::string& FAQData::Content() const { return L10NMgr::Choose(content, content_en); }

void FAQItem::Created()
{
    faqButton->click.Add(this, [this] { Event_Selected.Raise(Index()); });
}

void FAQItem::Show(const FAQData& data, bool isSelect)
{
    constexpr Color General_Color_Title = Color::Hex(0x914477), BeSelect_Color_Title = Color::Hex(0xF8F9E8);
    titleText->SetText(data.Title());
    titleText->SetColor(isSelect ? BeSelect_Color_Title : General_Color_Title);
    bg->sprite = UISpriteAtlasMgr::LoadSprite(isSelect ? "mail_item_selected" : "mail_item_unselected");
    bg->node->area->SetSize({isSelect ? 379.f : 370.f, 80});
}

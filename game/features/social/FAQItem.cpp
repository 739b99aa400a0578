#include "game/features/social/FAQItem.h"

#include "game/tables/L10NMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(FAQItem, engine::VeliskWrapContentItem, bg, titleText, faqButton)

namespace {

bool IsChinese() { return L10NMgr::GetGameLanguageType() == LanguageTypeEnum::Chinese; }

}  // namespace

const std::string& FAQData::Title() const { return IsChinese() ? title : title_en; }
const std::string& FAQData::Content() const { return IsChinese() ? content : content_en; }

void FAQItem::Created()
{
    faqButton->click.Add(this, [this] { Event_Selected.Raise(Index()); });
}

void FAQItem::Show(const FAQData& data, bool isSelect)
{
    titleText->SetText(data.Title());
    bg->sprite = UISpriteAtlasMgr::LoadSprite(isSelect ? "mail_item_selected" : "mail_item_unselected");
}

#include "game/features/mail/MailItem.h"

#include "engine/scene/Area.h"
#include "game/features/mail/MailModel.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(MailItem, engine::VeliskWrapContentItem, mailButton, background, typeIcon, titleText, timeText, unReadMark)

void MailItem::Created()
{
    mailButton->click.Add(this, [this] { Event_MailBeSelect.Raise(Index()); });
}

void MailItem::Show(const MailData& mail, bool isSelect)
{
    background->sprite = UISpriteAtlasMgr::LoadSprite(isSelect ? "mail_item_selected" : "mail_item_unselected");
    background->node->area->SetSize({isSelect ? 379.f : 370.f, 80});
    std::string_view icon = mail.rewardList.empty() ? "mail_icon_mail"
                            : mail.isReceive        ? "mail_icon_gift1"
                                                    : "mail_icon_gift";
    typeIcon->sprite = UISpriteAtlasMgr::LoadSprite(icon, AtlasDef::AnncouncementsAndMailAtlas);
    constexpr Color General_Color_Title = Color::Hex(0x914477), BeSelect_Color_Title = Color::Hex(0xF2F3E4),
                    General_Color_Time = Color::Hex(0x7D5526), BeSelect_Color_Time = Color::Hex(0xFFCA28);
    titleText->SetColor(isSelect ? BeSelect_Color_Title : General_Color_Title);
    timeText->SetColor(isSelect ? BeSelect_Color_Time : General_Color_Time);
    titleText->SetText(mail.title);
    timeText->SetText(MailModel::DateText(mail.sendTime));
    unReadMark->SetActive(!mail.isRead);
}

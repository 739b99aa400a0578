#include "game/features/social/MailItem.h"

#include "game/features/social/MailModel.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(MailItem, engine::VeliskWrapContentItem, mailButton, background, typeIcon, titleText, timeText, unReadMark)

void MailItem::Created()
{
    mailButton->click.Add(this, [this] { Event_MailBeSelect.Raise(Index()); });
}

void MailItem::Show(const MailData& mail, bool isSelect)
{
    background->sprite = UISpriteAtlasMgr::LoadSprite(isSelect ? "mail_item_selected" : "mail_item_unselected");
    std::string_view icon = mail.rewardList.empty() ? "mail_icon_mail"
                            : mail.isReceive        ? "mail_icon_gift1"
                                                    : "mail_icon_gift";
    typeIcon->sprite = UISpriteAtlasMgr::LoadSprite(icon, AtlasDef::AnncouncementsAndMailAtlas);
    titleText->SetText(mail.title);
    timeText->SetText(MailModel::DateText(mail.sendTime));
    unReadMark->SetActive(!mail.isRead);
}

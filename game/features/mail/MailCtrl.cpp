#include "engine/scene/Area.h"
#include "game/core/Debug.h"
#include "game/core/TimerMgr.h"
#include "game/features/mail/MailModel.h"
#include "game/purse/ComUtil.h"
#include "game/purse/MailRewardItem.h"
#include "game/purse/PlunderRewardUI.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/dialogs/ConfirmUI.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

// A letter in the list of the mail window.
class MailItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;
    void Show(const MailData& mail, bool isSelect);

    Event<int32_t> Event_MailBeSelect;  // with the row's index

private:
    Button* FIELD(mailButton);
    Image* FIELD(background);
    Image* FIELD(typeIcon);
    Label* FIELD(titleText);
    Label* FIELD(timeText);
    Node* FIELD(unReadMark);
};
COMPONENT(MailItem)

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

// Shows the opened letter: its text and its rewards.
class MailContentInterface : public Component {
public:
    void Created() override;
    void ShowMailInfo(const MailData& mail);

private:
    Label *FIELD(mailTitleText), *FIELD(mailTypeText), *FIELD(expireDateText), *FIELD(mailContentText);
    Node* FIELD(view);     // holds mailContentText
    Node* FIELD(rewards);  // holds rewardItemList
    std::vector<MailRewardItem*> FIELD(rewardItemList);
    Button* FIELD(showAllRewardButton);  // for letters with more rewards than there is room for

    Dict<int32_t, int32_t> allRewards;  // how many of each item the letter holds
};
COMPONENT(MailContentInterface)

namespace {

constexpr int32_t daySeconds = 86400, keptFor = 15 * daySeconds;
constexpr float heightOfText = 348, heightAboveRewards = 208;

int32_t NameOf(MailType type)
{
    constexpr int32_t monthlyCard = 28400005, event = 28400007, theGame = 28400006;
    switch (type) {
        case MailType::MonthlyCard:
            return monthlyCard;
        case MailType::ActivityMail:
            return event;
        default:
            return theGame;
    }
}

}  // namespace

// Keeps the text's upper edge in place when its node shrinks to make room for rewards.
void MailContentInterface::Created()
{
    view->area->SetPivot({0.5f, 1}, engine::Area::Keep::Place);
    showAllRewardButton->click.Add(this, [this] { PlunderRewardUI::Open(Words::AllPrizes, allRewards); });
}

void MailContentInterface::ShowMailInfo(const MailData& mail)
{
    constexpr int32_t from = 28400003, daysLeft = 28400040;
    mailTitleText->SetText(mail.title);
    mailTypeText->SetText(from, L10NMgr::GetText(NameOf(mail.type)));
    int64_t left = (mail.sendTime + keptFor - TimerMgr::GetSeconds()) / daySeconds;
    expireDateText->SetText(daysLeft, left);
    mailContentText->SetText(mail.content);

    bool hasRewards = !mail.rewardList.empty();
    view->area->SetSize({view->area->Size().x, hasRewards ? heightAboveRewards : heightOfText});
    rewards->SetActive(hasRewards);
    for (size_t i = 0; i < rewardItemList.size(); i++) {
        const bool isThere = i < mail.rewardList.size();
        rewardItemList[i]->node->SetActive(isThere);
        if (isThere) rewardItemList[i]->Show(mail.rewardList[i], mail.isReceive);
    }
    showAllRewardButton->node->SetActive(mail.rewardList.size() > rewardItemList.size());
    allRewards = {};
    for (const CommonRewardData& reward : mail.rewardList) allRewards[reward.rewardID] += reward.rewardCount;
}

// The mail window: the list on the left, the opened letter on the right.
class MailCtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;

private:
    void ShowMailInterface();
    void ShowWhatIsLeft();  // after letters were deleted
    void OpenMail(int32_t index);
    void RefreshUI();
    void OnDeleteCurrentMailButtonClick();
    void OnDeleteAllMailButtonClick();

    Label* FIELD(titleText);
    Node* FIELD(mailInterface);  // shown when there are letters, else emptyView
    Node* FIELD(emptyView);
    ListView* FIELD(content);
    MailContentInterface* FIELD(mailContentInterface);
    Button *FIELD(recieveCurrentMailButton), *FIELD(deleteCurrentMailButton);
    Button *FIELD(recieveAllMaillButton), *FIELD(deleteAllMailButton);

    int32_t currentSelectIndex = 0;
};
COMPONENT(MailCtrl)

constexpr size_t MAX_MAIL = 100;

void MailCtrl::OnCreate()
{
    recieveCurrentMailButton->click.Add(this, [this] {
        Debug::Log("收取当前邮件");
        MailModel::ReceiveMail(size_t(currentSelectIndex));
    });
    recieveAllMaillButton->click.Add(this, [] {
        Debug::Log("收取全部邮件");
        MailModel::RequestServerRecieveAllMail();
    });
    deleteCurrentMailButton->click.Add(this, &MailCtrl::OnDeleteCurrentMailButtonClick);
    deleteAllMailButton->click.Add(this, &MailCtrl::OnDeleteAllMailButtonClick);

    content->Event_OnCreateWrapContentItem.Add(
        this, [this](Node* row) { row->Get<MailItem>()->Event_MailBeSelect.Add(this, &MailCtrl::OpenMail); });
    content->Rows<MailItem>([this](MailItem& row, int32_t index) {
        row.Show(MailModel::MailDataList()[size_t(index)], index == currentSelectIndex);
    });
    MailModel::Event_MonthCardDataRefresh().Add(this, [this] {
        if (UIMgr::IsOpen(Name())) ShowMailInterface();
    });
    // While the window is closed the list may have been replaced, and currentSelectIndex may lie beyond its end.
    MailModel::Event_RewardsReceived().Add(this, [this] {
        if (UIMgr::IsOpen(Name())) RefreshUI();
    });
}

void MailCtrl::OnShow()
{
    UIBase::OnShow();
    ShowMailInterface();
}

// Sorts the letters, opens the first one and scrolls to it.
void MailCtrl::ShowMailInterface()
{
    MailModel::SortAllMail();
    OpenMail(0);
    content->MoveTargetToCenter(0);
}

void MailCtrl::OpenMail(int32_t index)
{
    currentSelectIndex = index;
    if (!MailModel::MailDataList().empty()) MailModel::ReadMail(size_t(index));
    RefreshUI();
}

void MailCtrl::RefreshUI()
{
    const std::vector<MailData>& mails = MailModel::MailDataList();
    mailInterface->SetActive(!mails.empty());
    emptyView->SetActive(mails.empty());
    const bool isFull = mails.size() >= MAX_MAIL;
    constexpr int32_t mailText = 28400002;
    titleText->SetText(
        Format(isFull ? "{0} (<color=#B85F54FF>{1}/{2}</color>)" : "{0} (<color=#8C4478FF>{1}</color>/{2})",
               L10NMgr::GetText(mailText), mails.size(), MAX_MAIL));
    content->RefreshWrapContent(int32_t(mails.size()), false);
    if (mails.empty()) return;

    const MailData& mail = mails[size_t(currentSelectIndex)];
    mailContentInterface->ShowMailInfo(mail);
    recieveCurrentMailButton->node->SetActive(mail.HasRewardsToTake());
    deleteCurrentMailButton->node->SetActive(!mail.HasRewardsToTake());
    recieveAllMaillButton->node->SetActive(MailModel::UnReciveMailCount() > 0);
    const bool isAny = std::ranges::any_of(mails, &MailData::HasRewardsToTake);
    recieveAllMaillButton->interactable = isAny;
    recieveAllMaillButton->node->GetWithin<Label>()->style = isAny ? "green" : "grey";
    SharedLooks::ChangeALLTextMaterial(recieveAllMaillButton->node, !isAny);
}

void MailCtrl::ShowWhatIsLeft()
{
    if (MailModel::MailDataList().empty()) Debug::Log("邮件被删除干净了！！！！");
    ShowMailInterface();
}

void MailCtrl::OnDeleteCurrentMailButtonClick()
{
    Debug::Log("删除当前邮件 -- 并且重新刷新下滑动布局");
    MailModel::RemoveMailData(size_t(currentSelectIndex));
    ShowWhatIsLeft();
}

void MailCtrl::OnDeleteAllMailButtonClick()
{
    Debug::Log("删除全部邮件");
    constexpr int32_t deleteAll = 28500001, allButThoseWithGifts = 28500002, yesDelete = 28500003, notNow = 28500004;
    auto* question = UIMgr::ShowUI<ConfirmUI>(UIDef::ConfirmUI);
    if (!question) return;
    question->SetTitleText(deleteAll);
    question->SetContentText(Format("{0}{1}", ComUtil::Expression_Warning, L10NMgr::GetText(allButThoseWithGifts)));
    question->SetYesButtonText(yesDelete);
    question->SetNoButtonText(notNow);
    question->SetIsDestructive(true);
    question->SetCallback(Alive(this, [this](bool yes) {
        if (!yes) return;
        Debug::Log("邮件提示页面的删除按钮进行点击！！！！");
        MailModel::DeleteMailData();
        ShowWhatIsLeft();
    }));
}

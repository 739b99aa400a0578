#include "game/features/mail/MailCtrl.h"

#include "game/core/Debug.h"
#include "game/features/mail/MailContentInterface.h"
#include "game/features/mail/MailItem.h"
#include "game/features/mail/MailModel.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/dialogs/ConfirmUI.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(MailCtrl, UIBase, titleText, mailInterface, emptyView, content, mailContentInterface, recieveCurrentMailButton,
       deleteCurrentMailButton, recieveAllMaillButton, deleteAllMailButton)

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

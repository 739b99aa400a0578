#include "game/features/chapters/AncientGodGuideUICtrl.h"

#include "engine/ui/RichText.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/core/Timer.h"
#include "game/features/chapters/ChapterAnalytics.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/tables/CommonRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/TypedText.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UISpriteAtlasMgr.h"

COMPONENT(AncientGodGuideUICtrl)

void AncientGodGuideUICtrl::OnCreate()
{
    rightButton->click.Add(this, &AncientGodGuideUICtrl::OnRightClick);
    endButton->click.Add(this, &AncientGodGuideUICtrl::OnEndClick);
    leftButton->click.Add(this, [this] {
        if (messageIndex > 0) SetMessageIndex(messageIndex - 1);
    });
    completeButton->click.Add(this, [this] { megText->Complete(); });
}

void AncientGodGuideUICtrl::OnShow()
{
    data = ChapterModel::CurChapterTips();
    if (!data) data = TableDataMgr::GetSingleTipsData(1);
    ChapterAnalytics::ChapterAutoGuideEvent("GUIDE_Chapter_{0}_God_Guide_1");
    PlayUIAnimation(dialogueBody, UIAnimationEnum::Appear, UIAnimationDirEnum::PlayerSet)
        .SetMaskAlphaIntervalValue(0, 179 / 255.f)
        .SetMaskClickCallBack([this] { GoBack(); });  // completes the message or leads on, as Escape does
    titleText->SetText(data->title);
    SetMessageIndex(0);
}

bool AncientGodGuideUICtrl::IsLast() const { return messageIndex + 1 >= int32_t(data->desList.size()); }

void AncientGodGuideUICtrl::SetMessageIndex(int32_t index)
{
    messageIndex = index;
    if (size_t(index) >= data->desList.size()) {
        return Debug::LogError("致命错误：文本列表为空~！！ 需要进行补全！！！");
    }
    icon->node->SetActive(size_t(index) < data->icon.size());
    if (icon->node->IsActive()) {
        icon->sprite = UISpriteAtlasMgr::LoadSprite(data->icon[size_t(index)]);
        icon->SetNativeSize();
    }
    leftImage->SetColor(Color().WithAlpha(index > 0 ? 1 : 0.5f));
    for (size_t i = 0; i < progressImageList.size(); i++) {
        progressBgImageList[i]->node->SetActive(i < data->desList.size());
        progressImageList[i]->node->SetActive(int32_t(i) == index);
    }
    Tweens::To(progressImageList[size_t(index) % progressImageList.size()]->node, Scale, 1.1f, 0.1f)
        .From(1)
        .Loops(2, Loop::BackAndForth);
    for (Button* button : {leftButton, rightButton, endButton}) button->node->SetActive(false);
    completeButton->node->SetActive(true);
    Timer::AddDelayFunc(0.2f, Alive(this, [this] { ShowButtons(!megText->IsWriting()); }));
    megText->Write(L10NMgr::GetText(data->desList[size_t(index)], engine::RichText::Escape(PlayerData::UserName())),
                   Alive(this, [this] { ShowButtons(true); }));
}

void AncientGodGuideUICtrl::ShowButtons(bool usable)
{
    leftButton->node->SetActive(data->desList.size() > 1);  // dimmed at the first message
    rightButton->node->SetActive(!IsLast());
    endButton->node->SetActive(IsLast());
    completeButton->node->SetActive(!usable);
}

void AncientGodGuideUICtrl::OnRightClick()
{
    constexpr std::string_view reports[] = {"GUIDE_Chapter_{0}_God_Guide_2", "GUIDE_Chapter_{0}_God_Guide_3",
                                            "GUIDE_Chapter_{0}_God_Guide_4", "GUIDE_Chapter_{0}_God_Guide_5",
                                            "GUIDE_Chapter_{0}_God_Guide_6"};
    if (size_t(messageIndex) < std::size(reports)) {
        ChapterAnalytics::ChapterAutoGuideEvent(std::string(reports[size_t(messageIndex)]));
    }
    SetMessageIndex(messageIndex + 1);
}

void AncientGodGuideUICtrl::OnEndClick()
{
    ChapterAnalytics::ChapterAutoGuideEvent("GUIDE_Chapter_{0}_God_Guide_End");
    Hide();
    Event_AncientGodGuideUIHide().Raise();
}

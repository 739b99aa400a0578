#include "game/core/Debug.h"
#include "game/core/SharedTexts.h"
#include "game/core/TimerMgr.h"
#include "game/features/raids/PlunderBattleCombatRecordModel.h"
#include "game/features/raids/PlunderInitialPromptUIModel.h"
#include "game/ui/AvatarComponent.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIBase.h"

// A row of PlunderInitialPromptUICtrl: a player who has raided the island.
class PlunderInitialPromptItem : public Component {
public:
    void Show(const PlunderHistory& raid);

private:
    AvatarComponent* FIELD(avatarComponent);
    Label *FIELD(nameText), *FIELD(timeText);
};
COMPONENT(PlunderInitialPromptItem)

void PlunderInitialPromptItem::Show(const PlunderHistory& raid)
{
    Debug::Log("Plunder", Format("请求玩家Icon:{0}", raid.icon));
    avatarComponent->ShowAvatar(raid.icon, raid.url_icon);
    nameText->SetText(engine::RichText::Escape(raid.name));
    timeText->SetText(SharedTexts::GetPlunderTimeStr(double(TimerMgr::GetSeconds() - raid.start_time)));
}

// Tells the player who has raided his island while he was away, and how many trophies that has cost or brought him.
class PlunderInitialPromptUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;

private:
    Node* FIELD(panel);
    Node *FIELD(gainImage), *FIELD(lossImage);
    Label* FIELD(trophySumText);
    std::vector<PlunderInitialPromptItem*> FIELD(sixPlunderList);
    Button* FIELD(confirmButton);
    size_t shown = 0;  // raids in the list
};
COMPONENT(PlunderInitialPromptUICtrl)

void PlunderInitialPromptUICtrl::OnCreate()
{
    // A report that other code closes was perhaps never in sight, so it opens again on the next way to the island.
    confirmButton->click.Add(this, [this] {
        PlunderInitialPromptUIModel::MarkAsShown(std::exchange(shown, 0));
        HideWith(panel);
    });
}

void PlunderInitialPromptUICtrl::OnShow()
{
    UIBase::OnShow();
    PlayUIAnimation(panel, UIAnimationEnum::Appear).SetMaskClickCallBack([this] { confirmButton->Click(); });
    confirmButton->Rest(0.5f);  // the player may already be tapping on the island
    const auto& raids = PlunderInitialPromptUIModel::BothPlunderDic();
    int32_t sum = 0;
    for (size_t i = 0; i < sixPlunderList.size(); i++) {
        sixPlunderList[i]->node->SetActive(i < raids.size());
        if (i >= raids.size()) continue;
        sixPlunderList[i]->Show(raids[i]);
        sum += raids[i].trophy_change;
    }
    constexpr float width = 960, withoutRows = 264, rowHeight = 112;
    shown = std::min(raids.size(), sixPlunderList.size());
    const size_t rows = (shown + 1) / 2;  // two raids stand in a row
    panel->area->SetSize({width, withoutRows + float(rows) * rowHeight});
    gainImage->SetActive(sum >= 0);
    lossImage->SetActive(sum < 0);
    trophySumText->SetText(Format(sum < 0 ? "{0}" : "+{0}", sum));
    trophySumText->SetColor(Color::Hex(sum < 0 ? 0xFE5E5E : 0xF2F3E4));
}

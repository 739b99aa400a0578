#include "game/presentation/GetObjectUICtrl.h"

#include "engine/input/Input.h"
#include "engine/ui/Layout.h"
#include "game/audio/SoundMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/ActiveBars.h"
#include "game/purse/ComUtil.h"
#include "game/purse/Counter.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIUtil.h"

COMPONENT(GetObjectUICtrl)

namespace {

constexpr int32_t allForYouText = 29200101, nextTimeText = 31000006;
constexpr int32_t bonusGiftText = 31600006, forYourDrawsText = 31600008;
constexpr int32_t easterEggText = 32100001, littleSecretText = 32100002;

struct Texts {
    int32_t title, describe, confirm;  // ids; 0: none
};
constexpr Texts textsOf[] = {
    // in the order of GetObjectUIType
    {allForYouText, 0, Words::GotIt},
    {allForYouText, 0, nextTimeText},
    {bonusGiftText, forYourDrawsText, Words::GotIt},
    {easterEggText, littleSecretText, Words::GotIt},
};

// The more rewards, the smaller they are shown.
struct Lines {
    int32_t most, widest;  // how many rewards have room at this scale, in all and in a line
    float scale;
};
constexpr Lines allLines[] = {{10, 5, 1}, {21, 7, 0.7f}, {INT32_MAX, 12, 0.53f}};

// One entry for each kind of reward, with the whole count.
std::vector<ShowObjectData> AddUp(const std::vector<ShowObjectData>& rewards)
{
    std::vector<ShowObjectData> kinds;
    for (const ShowObjectData& one : rewards) {
        auto known = one.id == -1 ? kinds.end() : std::ranges::find(kinds, one.id, &ShowObjectData::id);
        if (known == kinds.end()) {
            kinds.push_back(one);
        } else {
            known->count += one.count;
        }
    }
    return kinds;
}

}  // namespace

void GetObjectUICtrl::Created()
{
    confirmButton->click.Add(this, [this] {
        // While the button that rates the game is shown, this one means "next time".
        if (guideComentButton->node->IsActive()) Event_OnComment.Raise(false);
        OnHide();
    });
    guideComentButton->click.Add(this, [this] {
        Event_OnComment.Raise(true);
        OnHide();
    });
}

void GetObjectUICtrl::ShowUI(std::vector<ShowObjectData> dataList, std::function<void()> callback, Rarity rarity,
                             GetObjectUIType type)
{
    if (dataList.size() > itemList.size()) dataList = AddUp(dataList);
    while (node->IsActive()) Finish();  // ends the popup of earlier rewards, whose callback may show further ones
    VFXMgr::RemoveShowObject();
    const Texts& texts = textsOf[size_t(type)];
    titleText->SetText(texts.title);
    desText->SetText(texts.describe ? L10NMgr::GetText(texts.describe) : "");
    confirmText->SetText(texts.confirm);

    // "Next time" appears three seconds later, so that the player reads the question first.
    bool isComment = type == GetObjectUIType::Comment;
    guideComentButton->node->SetActive(isComment);
    confirmButton->node->SetActive(!isComment);
    UIUtil::Paint(confirmButton, confirmText, isComment ? "blue" : "green");
    Timer::Remove(confirmButtonTimer);
    if (isComment) {
        confirmButtonTimer = Timer::AddDelayFunc(3, Alive(this, [this] { confirmButton->node->SetActive(true); }));
    }

    SoundMgr::PlayGiftRecieve();
    engine::Input::PutBackSoon();
    node->SetActive(true);
    whenClosed = std::move(callback);
    const int32_t count = int32_t(std::min(dataList.size(), itemList.size()));
    const auto& [most, widest, scale] =
        *std::ranges::find_if(allLines, [=](const Lines& one) { return count <= one.most; });
    const int32_t lines = std::max(1, (count + widest - 1) / widest);
    things->grid = std::max(1, (count + lines - 1) / lines);  // so that no line is much shorter than the others
    things->node->SetScale(scale);
    for (size_t i = 0; i < itemList.size(); i++) {
        itemList[i]->node->SetActive(i < dataList.size());
        if (i < dataList.size()) itemList[i]->RefreshUI(dataList[i], 0.3f * float(i));
    }
    // The popup has no room for these rewards, so no icons will fly for them, and their counters change at once.
    for (size_t i = itemList.size(); i < dataList.size(); i++) {
        if (Counter* counter = ActiveBars::Find(dataList[i].id)) counter->RefreshValueWithAnimation();
    }
    PlayUIAnimation(animationTrans, UIAnimationEnum::Appear)
        .SetMaskAlphaIntervalValue(0, 200 / 255.0f)
        .OnUIComplete([this, rarity] { PlayRowEffects(rarity); });
}

void GetObjectUICtrl::PlayRowEffects(Rarity rarity)
{
    int32_t order = node->Get<Canvas>()->Order() + 1;
    int32_t showers = 5;  // more confetti would cover the rewards
    for (const GetObjectItem* item : itemList) {
        if (!item->node->IsActiveInTree()) continue;
        Vec3 place = item->node->WorldPosition();
        if (showers-- > 0) VFXMgr::PlayGetObject(place);
        if (rarity == Rarity::Ignore) {
            VFXMgr::PlayShowObject(place, order);
        } else if (item->Data().rarityLevel > 6) {
            VFXMgr::PlayShowObjectLottery2(place, order);
        } else if (item->Data().rarityLevel == 6) {
            VFXMgr::PlayShowObjectLottery1(place, order);
        }
    }
}

void GetObjectUICtrl::Finish()
{
    for (const GetObjectItem* item : itemList) {
        if (!item->node->IsActiveInTree()) continue;
        const int32_t id = item->Data().id;
        Counter* counter = ActiveBars::Find(id);
        if (!counter) continue;
        if (id >= DirectModificationDataID::Gold && id <= DirectModificationDataID::Gem) {
            counter->PlayFlyInAnimationFromUIElement(*item->image, item->Data().count);
        } else {
            counter->RefreshValueWithAnimation();
        }
    }
    Clear();
    // A copy, because the callback may show the next rewards, which replaces whenClosed.
    if (auto callback = whenClosed) callback();
}

void GetObjectUICtrl::OnHide()
{
    Finish();
    Event_OnGetObjectUIHide.Raise();
}

void GetObjectUICtrl::Clear()
{
    if (!node->IsActive()) return;
    VFXMgr::RemoveShowObject();
    Timer::Remove(confirmButtonTimer);
    node->SetActive(false);
}

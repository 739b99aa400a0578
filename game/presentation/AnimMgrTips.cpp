// The tips of AnimMgr, and the icons that fly to their counters.
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/FightingTip.h"
#include "game/presentation/SecondlevelTipUI.h"
#include "game/presentation/ThirdLevelTipUI.h"
#include "game/presentation/TipFlyMgr.h"
#include "game/purse/ComUtil.h"

namespace {

// What the player has gained in this frame, and where the last gain happened.
struct State {
    int32_t expCount = 0;
    int32_t majorfestivalScore = 0;
    Vec3 position;
};
PerGame<State> S;

void ShowGain(int32_t& count, const Color& color)
{
    if (count == 0) return;
    AnimMgr::PlayFirstLevelTipFromMap(Format("+{0}", std::exchange(count, 0)), S().position,
                                      {FirstLevelTip::Default_MapTip_Size, color});
}

// Seconds that slow readers need. Counts bytes, because a Chinese character has three and takes as long to read as
// three English letters. Tags count, too.
float ReadingTime(const Label& text) { return 0.09f * float(text.Text().size()); }

}  // namespace

void AnimMgr::PlayExpFirstLevelTip(int32_t count, Vec3 startPos)
{
    if (InFestival()) return;  // festivals give no experience
    S().position = startPos;
    S().expCount += count;
}

void AnimMgr::PlayMajorfestivalsScoreFirstLevelTip(int32_t count, Vec3 startPos)
{
    S().position = startPos;
    S().majorfestivalScore += count;
}

void AnimMgr::LateUpdate()
{
    ShowGain(S().expCount, FirstLevelTip::Score_MapTip_Color);
    ShowGain(S().majorfestivalScore, FirstLevelTip::MajorfestivalScore_MapTip_Color);
}

// ---- showing tips

void AnimMgr::PlayFirstLevelTipFromMap(const std::string& content, Vec3 position, Callback callback)
{
    PlayFirstLevelTipFromMap(content, position,
                             {FirstLevelTip::Default_MapTip_Size, FirstLevelTip::Default_MapTip_Color},
                             std::move(callback));
}

void AnimMgr::PlayFirstLevelTipFromMap(const std::string& content, Vec3 position, const FirstLevelTip::Look& look,
                                       Callback callback)
{
    FirstLevelTip* tip = CommonObjectMgr::FirstLevelTipPool().GetInstance();
    if (tip) tip->ShowMapTip(content, position, look, std::move(callback));
}

void AnimMgr::PlayFirstLevelTipFromUI(const std::string& content, Vec3 position, Callback callback)
{
    PlayFirstLevelTipFromUI(content, position, {FirstLevelTip::Default_UITip_Size, FirstLevelTip::Default_UITip_Color},
                            std::move(callback));
}

void AnimMgr::PlayFirstLevelTipFromUI(const std::string& content, Vec3 position, const FirstLevelTip::Look& look,
                                      Callback callback)
{
    FirstLevelTip* tip = CommonObjectMgr::FirstLevelTipPool().GetInstance();
    if (tip) tip->ShowUITip(content, position, look, std::move(callback));
}

void AnimMgr::PlayCurrencyDecreaseAnimation(int32_t type, Vec3 position, int32_t count, Callback callback)
{
    // The first three currencies are gold, stone and gems.
    std::string icon = type <= DirectModificationDataID::Gem ? ComUtil::GetCurrencyExpression(type) : "";
    if (icon.empty()) Debug::LogErrorFormat("货币中不包含该类型：{0}", type);
    PlayFirstLevelTipFromUI(Format("<size=35>{0}</size> -{1}", icon, count), position,
                            {30, FirstLevelTip::Default_UITip_Color}, std::move(callback));
}

void AnimMgr::PlayFightingTipAnimation(const std::string& des, const Color& color, Vec3 position, bool higher)
{
    FightingTip* tip = CommonObjectMgr::FightingTipPool().GetInstance();
    if (!tip) return;
    tip->node->SetParent(higher ? CommonObjectMgr::FirstLevel_Higher() : CommonObjectMgr::FirstLevel_Lower(),
                         Node::Keep::Local);
    tip->node->SetWorldPosition(position);
    tip->text->style = color == Self_Destruct_Color ? "loss" : "gain";
    tip->text->SetColor(color);
    tip->StartPLay(des);
}

void AnimMgr::RecycleAllFightingTipList()
{
    for (FightingTip* tip : CommonObjectMgr::FightingTipPool().GetOutPoolList()) {
        CommonObjectMgr::FightingTipPool().RecycleInstance(tip);
    }
}

void AnimMgr::PlaySecondLevelTip(const std::string& des) { CommonObjectMgr::SecondLevelTip()->Show(des); }

void AnimMgr::PlayThirdLevelTip(const std::string& des) { CommonObjectMgr::ThirdLevelTip()->Show(des); }

void AnimMgr::PlayOpensAtLevelTip(int32_t level) { PlayThirdLevelTip(Words::OpensAtLevel, level); }

void AnimMgr::PlayBoughtTip()
{
    constexpr int32_t dealText = 24300002;
    PlayThirdLevelTip(dealText);
}

void AnimMgr::PlayTipFlyAnimation(const TipFlyMessage& message)
{
    TipFlyMgr::AddTipFly(message, TipFlyMgr::Kind::Normal);
}

void AnimMgr::PlayTipFlyQitianleTaskAnimation(const TipFlyMessage& message)
{
    TipFlyMgr::AddTipFly(message, TipFlyMgr::Kind::QitianleTask);
}

void AnimMgr::PlayTipFlyGemAnimation(const TipFlyMessage& message)
{
    TipFlyMgr::AddTipFly(message, TipFlyMgr::Kind::Gem);
}

// ---- how tips move

Tween AnimMgr::FirstLevelTipAnimation(Label* text, bool fromMap, Callback callback)
{
    Node* node = text->node;
    node->SetScale(0.35f);
    Alpha.set(*text, 0.35f);
    float start = Anchored.y.get(*node);
    auto rise = [&](float fromMapBy, float fromUIBy, float seconds) {
        return Tweens::To(node, Anchored.y, start + (fromMap ? fromMapBy : fromUIBy), seconds).Ease(Ease::Linear);
    };
    Sequence tip;
    tip.Append(Tweens::To(node, Scale, 1, 0.35f));
    tip.Join(rise(40, 30, 0.35f));
    tip.Join(Tweens::To(text, Alpha, 1, 0.35f));
    tip.Append(rise(60, 40, 0.35f));
    if (fromMap) tip.Wait(std::max(0.f, ReadingTime(*text) - 0.5f));
    tip.Append(rise(80, 50, 1));
    tip.Join(Tweens::To(text, Alpha, 0, 1));
    return tip.OnComplete(std::move(callback));
}

Tween AnimMgr::SecondLevelTipAnimation(Label* text, Callback callback)
{
    Sequence tip;
    tip.Append(Tweens::To(text, Alpha, 1, 0.5f).From(0).Ease(Ease::OutCubic)).Wait(std::max(2.f, ReadingTime(*text)));
    tip.Append(Tweens::To(text, Alpha, 0, 0.5f).Ease(Ease::OutCubic));
    return tip.OnComplete(std::move(callback));
}

// The toast bursts open, stays for a second or until it is read, and fades.
Tween AnimMgr::ThirdLevelTipAnimation(Group* group, const Label& text, Callback callback)
{
    Node* node = group->node;
    Sequence tip;
    tip.Append(Tweens::To(node, Scale, Vec3(1.2f, 0.8f, 1), 0.2f).From(Vec3(0, 1, 1)));
    tip.Join(Tweens::To(group, Alpha, 1, 0.2f).From(0.5f));
    tip.Append(Tweens::To(node, Scale.x, 1.1f, 0.1f));
    tip.Join(Tweens::To(node, Scale.y, 1.1f, 0.1f));
    tip.Wait(std::max(1.1f, ReadingTime(text)));
    tip.Append(Tweens::To(group, Alpha, 0, 0.4f));
    return tip.RealTime().OnComplete(std::move(callback));
}

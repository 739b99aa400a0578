#include "game/ui/CommonItemFrame.h"

#include "engine/scene/Area.h"
#include "game/ui/CommonObjectMessage.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UISpriteAtlasMgr.h"

COMPONENT(CommonItemFrame)

// The decoration of a rarity, besides the colour of the frame itself. Parts with a transparent colour are hidden.
struct CommonItemFrame::Style {
    Color background, ground, glow;
    int decoration = 0;  // 1 to 4, 0 for none
    Color illuminate;    // the glow that pulses around an animated frame
};

namespace {

constexpr Color none{0, 0, 0, 0};

void Show(Image* image, const Color& color)
{
    image->node->SetActive(color.a > 0);
    image->SetColor(color);
}

}  // namespace

void CommonItemFrame::Created() { SetAnimationStatus(false); }

void CommonItemFrame::RefreshUI(int32_t id, FrameOptions options)
{
    static constexpr Style styles[7] = {
        {Color::Hex(0x6C6A66), none, none, 0, none},
        {Color::Hex(0x6C6A66), none, none, 0, none},
        {Color::Hex(0x6C6A66), none, none, 0, none},
        {Color::Hex(0x4B452C), Color::Hex(0x423D27), none, 1, none},
        {Color::Hex(0x45362D), Color::Hex(0x3B2E26), Color::Hex(0xFF811B), 2, none},
        {Color::Hex(0x2C3040), Color::Hex(0x122630), Color::Hex(0x0F93FF), 3, Color::Hex(0xB33BFF)},
        {Color::Hex(0x2F2835), Color::Hex(0x241B2A), Color::Hex(0xA6009C), 4, Color::Hex(0xFF02CC)},
    };
    const Style* style = ShowFrame(id, options.monsterAvatar, styles);
    if (!style) return;
    ApplyStyle(*style);
    if (options.playAnimation && style->illuminate.a > 0) Glitter(style->illuminate);
}

void CommonItemFrame::RefreshHandBookItemUI(int32_t id, FrameOptions options)
{
    static constexpr Color glitter = Color::Hex(0xFF02CC);
    static constexpr Color shade = Color::Hex(0x000000, 0.2f);
    static constexpr Style styles[7] = {
        {Color::Hex(0x413E38), none, Color::Hex(0xD3C4AD, 0.16f), 0, glitter},
        {Color::Hex(0x384139), none, Color::Hex(0x50A564, 0.16f), 0, glitter},
        {Color::Hex(0x383E41), none, Color::Hex(0x5198E2, 0.16f), 0, glitter},
        {Color::Hex(0x413F38), Color::Hex(0x000000, 0.12f), Color::Hex(0xFEE063, 0.7f), 1, glitter},
        {Color::Hex(0x3F2E24), shade, Color::Hex(0xFF811B), 2, glitter},
        {Color::Hex(0x222634), shade, Color::Hex(0xB33BFF), 3, glitter},
        {Color::Hex(0x383E41), shade, Color::Hex(0x5198E2), 4, glitter},
    };
    const Style* style = ShowFrame(id, options.monsterAvatar, styles);
    if (!style) return;
    ApplyStyle(*style);
    if (options.playAnimation) Glitter(style->illuminate);
}

const CommonItemFrame::Style* CommonItemFrame::ShowFrame(int32_t newId, bool monsterAvatar, const Style (&styles)[7])
{
    id = newId;
    int32_t rarity = CommonObjectMessage(id).Rarity();
    frame->SetColor(SharedLooks::RarityToColor(rarity));
    SetAnimationStatus(false);
    std::string kind = monsterAvatar ? "_monster" : "";
    frame->sprite = UISpriteAtlasMgr::LoadSprite("item_frame" + kind);
    background->sprite = UISpriteAtlasMgr::LoadSprite("item_back" + kind);
    innerGlow->sprite = UISpriteAtlasMgr::LoadSprite("item_inner_glow" + kind);
    illuminateImage->sprite =
        UISpriteAtlasMgr::LoadSprite(monsterAvatar ? "item_frame_deraction_light" : "item_frame_deraction_light_1");
    return rarity >= 1 && rarity <= 7 ? &styles[rarity - 1] : nullptr;
}

void CommonItemFrame::ApplyStyle(const Style& style)
{
    background->SetColor(style.background);
    Show(groundDeration, style.ground);
    Show(innerGlow, style.glow);
    Node* decorations[] = {frameDeration_1, frameDeration_2, frameDeration_3, frameDeration_4};
    for (int i = 0; i < 4; i++) decorations[i]->SetActive(style.decoration == i + 1);
}

void CommonItemFrame::SetAnimationStatus(bool show)
{
    streamerImage->node->Parent()->SetActive(show);
    illuminateImage->node->SetActive(show);
}

// ---- the animation: a streak of light runs across the frame, and a glow pulses around it

void CommonItemFrame::Glitter(const Color& color)
{
    SetAnimationStatus(true);
    for (Tween& loop : loops) loop.Kill();

    Node* streak = streamerImage->node;
    streak->area->SetAnchored({-11, streamerLenght});
    streamerImage->SetColor({1, 1, 1, 0});
    Sequence fade, run;
    fade.Append(Tweens::To(streamerImage, Alpha, 1, streamerTime));
    fade.Append(Tweens::To(streamerImage, Alpha, 0, streamerTime));
    run.Append(Tweens::To(streak, Anchored.y, -streamerLenght, 2 * streamerTime));

    illuminateImage->SetColor(color.WithAlpha(0));
    Sequence pulse;
    pulse.Append(Tweens::To(illuminateImage, Alpha, 1, illuminateTime)).Wait(0.1f);
    pulse.Append(Tweens::To(illuminateImage, Alpha, 0, illuminateTime));

    loops = {fade.Wait(2).Loops(-1), run.Wait(2).Loops(-1), pulse.Loops(-1)};
}

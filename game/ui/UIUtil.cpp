#include "game/ui/UIUtil.h"

#include "engine/scene/Area.h"
#include "game/ui/UISpriteAtlasMgr.h"

void UIUtil::ScaleSprite(SpriteView* sprite, int32_t width, int32_t height, int32_t uiHeight,
                         float standardCameraOrthographicSize)
{
    if (!sprite->GetSprite()) return;
    float canvasUnitsPerSceneUnit = float(uiHeight) / (2 * standardCameraOrthographicSize);
    Vec2 size = sprite->GetSprite()->Size() * canvasUnitsPerSceneUnit;
    sprite->node->SetScale(engine::Clamp01(std::min(float(width) / size.x, float(height) / size.y)));
}

void UIUtil::FitIntoSquare(SpriteView& sprite, int32_t side, Vec2 middle)
{
    constexpr auto uiHeight = int32_t(Canvas::reference.y);
    constexpr float cameraSize = 5;
    ScaleSprite(&sprite, side, side, uiHeight, cameraSize);
    sprite.node->SetPosition(middle - sprite.LocalBounds().Middle() * sprite.node->Scale().x);
}

Vec2 UIUtil::WorldToCanvasPosition(Node* canvas, const Camera* camera, Vec3 position)
{
    return (camera->WorldToViewport(position) - canvas->area->Pivot()) * canvas->area->Size();
}

Vec3 UIUtil::CanvasToWorldPosition(Node* canvas, const Camera* camera, Vec2 anchored)
{
    Vec2 size = canvas->area->Size();
    Vec2 viewport = canvas->area->Pivot() + Vec2{anchored.x / size.x, anchored.y / size.y};
    return camera->ViewportToWorld(viewport);
}

void UIUtil::ApplyTexturePivotToImage(Image* image)
{
    if (image->sprite) image->node->area->SetPivot(image->sprite->pivot);
}

void UIUtil::SetSpritePreserveAspectAndSize(Image* image, std::shared_ptr<const Sprite> sprite, Vec2 size)
{
    image->sprite = std::move(sprite);
    image->keepAspect = true;
    Vec2 own = image->sprite ? image->sprite->region.Size() : size;
    image->node->area->SetSize(size.x > own.x && size.y > own.y ? own : size);
}

void UIUtil::Paint(Button* button, Label* words, const char* color)
{
    button->node->GetWithin<Image>()->sprite = Sprites::Get(Format("btn_{0}", color));
    words->style = color;
}

void UIUtil::Tint(Image* button, const Color& color)
{
    static const auto bright = std::make_shared<const engine::Look>(
        engine::Look{"", {{"_Hue", {-29, 0, 0}}, {"_Saturation", {1.55f, 0, 0}}, {"_Color", {0.95f, 1.5f, 1.75f}}}});
    button->SetColor(color);
    button->look = color.g > color.r ? bright : nullptr;  // green or blue
}

void UIUtil::ShowTab(Button* tab, Label* words, bool isChosen)
{
    tab->node->GetWithin<Image>()->sprite =
        UISpriteAtlasMgr::LoadSprite(isChosen ? "tab_button_active" : "tab_button_inactive");
    words->style = isChosen ? "tab" : "tab_off";
    words->SetColor(engine::TextStyle::Named(words->style).color);
}

void UIUtil::ShowAvailable(Image* button, Label* words, bool isAvailable)
{
    Tint(button, isAvailable ? Button_Enable_Color : Button_Disable_Color);
    words->style = isAvailable ? "green" : "grey";
}

void UIUtil::ToText(Label* label, int32_t amount)
{
    label->SetText(amount > 1000 ? Format("{0:f1}K", float(amount) / 1000) : Format("{0}", amount));
}

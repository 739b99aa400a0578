#include "game/sample/SampleScreen.h"

#include "engine/core/Format.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Scene.h"

using namespace engine;

FIELDS(SampleScreen, Component)
FIELDS(SampleUI, Component, rows, search, chosenText, progress, sorting, background)
FIELDS(SampleRow, VeliskWrapContentItem, frame, icon, nameText, noteText, priceText)
ACTIONS(SampleScreen, OpenPanel)
ACTIONS(SampleUI, Close)
ACTIONS(SampleRow, Buy)

namespace {

constexpr int eggs = 1000;

struct Kind {
    std::string_view name, english, sprite;
    uint32_t rarity;
};
constexpr Kind kinds[] = {{"草原龙蛋", "Meadow egg", "dragon_grass_1", 0x50A564},
                          {"海浪龙蛋", "Wave egg", "dragon_wave_1", 0x5198E2},
                          {"晨光龙蛋", "Dawn egg", "dragon_dawn_1", 0xFFE062},
                          {"火焰龙蛋", "Fire egg", "dragon_fire_1", 0xFC892C},
                          {"暮影龙蛋", "Dusk egg", "dragon_dusk_1", 0x7759BB}};

const Kind& KindOf(int egg) { return kinds[size_t(egg) % std::size(kinds)]; }
std::string NameOf(int egg) { return Format("{0} {1:D3}", KindOf(egg).name, egg + 1); }

}  // namespace

void SampleScreen::Created()
{
    Button::Event_Clicked().Add(this, [this](Button&) { voice.PlayOnce(SoundClip::Find("sfx_click_button")); });
}

void SampleScreen::OpenPanel()
{
    if (!panel) panel = Templates::Make("SampleUI", Scene::Root());
}

void SampleUI::Created()
{
    rows->Rows<SampleRow>([this](SampleRow& row, int index) { row.SetData(shown[size_t(index)]); });
    search->changed.Add(this, [this](const std::string&) { Fill(); });
    sorting->SetOptions({"由旧到新 Oldest first", "由新到旧 Newest first"});
    sorting->changed.Add(this, [this](int32_t) { Fill(); });
    Fill();
    background->SetScale(0.4f);
    Tweens::To(background, Scale, Vec3(1, 1, 1), 0.25f).Ease(Ease::OutBack);
}

void SampleUI::Fill()
{
    shown.clear();
    for (int egg = 0; egg < eggs; egg++) {
        std::string both = NameOf(egg) + std::string(KindOf(egg).english);
        if (both.find(search->Text()) != both.npos) shown.push_back(egg);
    }
    if (sorting->Value() == 1) std::reverse(shown.begin(), shown.end());
    rows->RefreshWrapContent(int32_t(shown.size()), true);
    rows->MoveToTargetPosition(0);
    chosenText->SetText(Format("有 {0} 枚龙蛋 · {0} eggs", shown.size()));
    progress->SetValue(float(shown.size()) / eggs);
}

void SampleUI::Close() { node->Destroy(); }

void SampleRow::SetData(int shown)
{
    egg = shown;
    const Kind& kind = KindOf(egg);
    icon->sprite = Sprites::Find(kind.sprite);
    frame->SetColor(Color::Hex(kind.rarity));
    nameText->SetText(NameOf(egg));
    noteText->SetText(std::string(kind.english));
    priceText->SetText(Format("{0}", 80 + egg % 17 * 15));
}

void SampleRow::Buy() { noteText->SetText("<color=#2F8A4A>已经买下 · It is yours</color>"); }

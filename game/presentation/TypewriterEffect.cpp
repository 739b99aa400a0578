#include "game/presentation/TypewriterEffect.h"

#include <numeric>

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/L10NMgr.h"

using engine::Random;

FIELDS(TypewriterEffect, Component, myText)
ACTIONS(TypewriterEffect, StartEffect)

void TypewriterEffect::StartEffect()
{
    writing.Stop();
    writing = Run(Write());
    VFXMgr::PlayDonationUpgradeVFX(myText->node->WorldPosition());
}

void TypewriterEffect::washCardFun(std::span<int32_t> cards)
{
    for (size_t last = cards.size(); last-- > 1;) {
        std::swap(cards[last], cards[size_t(Random::Shared().Int(0, int32_t(last)))]);
    }
}

// Each letter has its place from the first wave on, and comes with that or with the second.
Routine TypewriterEffect::Write()
{
    const std::string words = L10NMgr::GetText(26700001);
    const std::u32string letters = engine::text::Decode(words);
    std::vector<int32_t> order(letters.size());
    std::iota(order.begin(), order.end(), 0);
    washCardFun(order);
    std::vector<std::string> firstWave(letters.size());
    for (int32_t at : order) {
        const char* opacity = Random::Shared().Int(1, 3) == 1 ? "FF" : "00";
        firstWave[size_t(at)] =
            Format("<color=#C75C53{0}>{1}</color>", opacity, engine::text::Encode(letters[size_t(at)]));
    }
    myText->SetText("");
    co_await Seconds(0.1);
    myText->SetText(std::accumulate(firstWave.begin(), firstWave.end(), std::string()));
    co_await Seconds(0.1);
    myText->SetText(words);
}

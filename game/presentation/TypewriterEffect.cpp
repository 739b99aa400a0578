#include "game/presentation/TypewriterEffect.h"

#include <numeric>

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/L10NMgr.h"

using engine::Random;

COMPONENT(TypewriterEffect)

void TypewriterEffect::Enabled() { Run(Write()); }

void TypewriterEffect::washCardFun(std::span<int32_t> cards)
{
    for (int32_t last = int32_t(cards.size()) - 1; last > 0; last--) {
        std::swap(cards[size_t(last)], cards[size_t(Random::Shared().Int(0, last))]);
    }
}

Routine TypewriterEffect::Write()
{
    auto* text = node->Get<Label>();
    text->SetText("");
    co_await RealSeconds(0.25);
    VFXMgr::PlayDonationUpgradeVFX(node->WorldPosition());

    constexpr int32_t welcomeText = 26700001;
    const std::string welcome = L10NMgr::GetText(welcomeText);
    const std::u32string words = engine::text::Decode(welcome);
    auto paint = [&](size_t at, bool isSeen) {
        return Format("<color=#C75C53{0}>{1}</color>", isSeen ? "FF" : "00", engine::text::Encode(words[at]));
    };
    std::vector<std::string> letters;  // transparent ones at first, so that each letter already has its place
    for (size_t i = 0; i < words.size(); i++) letters.push_back(paint(i, false));
    std::vector<int32_t> order(words.size());
    std::iota(order.begin(), order.end(), 0);
    washCardFun(order);
    // About half of the letters appear after a tenth of a second, the others a tenth later.
    size_t early = 0;
    for (size_t i = 0; i < order.size(); i++) early += size_t(Random::Shared().Int(0, 2));
    for (auto [from, to] : {std::pair(size_t(0), early), std::pair(early, order.size())}) {
        co_await RealSeconds(0.1);
        for (size_t i = from; i < to; i++) letters[size_t(order[i])] = paint(size_t(order[i]), true);
        text->SetText(std::accumulate(letters.begin(), letters.end(), std::string()));
    }
    text->SetText(welcome);
}

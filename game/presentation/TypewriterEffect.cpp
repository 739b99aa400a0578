#include "game/presentation/TypewriterEffect.h"

#include <numeric>

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/L10NMgr.h"

using engine::Random;

FIELDS(TypewriterEffect, Component)

void TypewriterEffect::Enabled() { Run(Write()); }

void TypewriterEffect::washCardFun(std::span<int32_t> cards)
{
    for (size_t last = cards.size(); last-- > 1;) {
        std::swap(cards[last], cards[size_t(Random::Shared().Int(0, int32_t(last)))]);
    }
}

Routine TypewriterEffect::Write()
{
    auto* text = node->Get<Label>();
    text->SetText("");
    co_await RealSeconds(0.25);
    VFXMgr::PlayDonationUpgradeVFX(node->WorldPosition());

    constexpr int32_t welcomeText = 26700001;
    const std::u32string words = engine::text::Decode(L10NMgr::GetText(welcomeText));
    std::vector<std::string> letters;  // transparent ones at first, so that each letter already has its place
    for (char32_t letter : words) letters.push_back(Format("<#FFFFFF00>{0}</color>", engine::text::Encode(letter)));
    std::vector<int32_t> order(words.size());
    std::iota(order.begin(), order.end(), 0);
    washCardFun(order);
    for (int32_t next : order) {
        letters[size_t(next)] = engine::text::Encode(words[size_t(next)]);
        text->SetText(std::accumulate(letters.begin(), letters.end(), std::string()));
        co_await RealSeconds(0.05);
    }
}

#include "game/devtools/CollectionTest.h"

#include <network.pb.h>

#include <regex>

#include "engine/core/Text.h"
#include "game/core/Debug.h"
#include "game/core/RandomMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

FIELDS(CollectionTest, Component, rowInput, seedInput, tagInput, drawButton, resultText)

using namespace GameProto;

namespace {

std::string Draw(const OutputData& items, Random_action action, const std::vector<int32_t>& count,
                 Random_action countAction)
{
    const MapObjectData* row = items.GetRandOutputResult(action);
    int32_t amount = row && count.size() > 1 ? RandomMgr::RandMount(count[0], count[1], countAction) : 1;
    return row ? Format("{0} {1} x{2}\n", row->id, L10NMgr::GetText(row->name), amount) : "";
}

}  // namespace

void CollectionTest::Created()
{
    FindTags(tagInput->placeholder);
    tagInput->changed.Add(this, &CollectionTest::FindTags);
    drawButton->click.Add(this, &CollectionTest::RandText);
}

void CollectionTest::FindTags(const std::string& text)
{
    static const std::regex _inputTagRegex2("#?([0-9a-fA-F]{2}{4})"), _inputTagRegex(R"(\[-(\d{2,4})#(.+?)\])");
    for (const std::regex* pattern : {&_inputTagRegex2, &_inputTagRegex}) {
        for (std::sregex_iterator match(text.begin(), text.end(), *pattern), end; match != end; ++match) {
            Debug::Log(std::to_string(match->size()));
            for (const auto& group : *match) Debug::Log(group.str());
        }
    }
}

void CollectionTest::RandText()
{
    const TapEventData* taps =
        TableDataMgr::GetSingleTapEventData(engine::text::ToInt(rowInput->Text()).value_or(40103));
    if (!taps) return resultText->SetText("TapEventData ?");
    RandomMgr::SetSetPrevious(engine::text::ToInt(seedInput->Text()).value_or(1989));
    RandomMgr::StartRandom();
    std::string result =
        Draw(taps->mainOutputList, RANDOM_ACTION_CLICK_NORMAL, taps->mainOutputCount, RANDOM_ACTION_CLICK_NORMAL_COUNT);
    result +=
        Draw(taps->otherOutputList, RANDOM_ACTION_CLICK_OTHER, taps->otherOutputCount, RANDOM_ACTION_CLICK_OTHER_COUNT);
    bool hasExtra = !taps->extraOutputList.rateLootList.empty() || taps->extraOutputList.defaultLoot;
    if (hasExtra && RandomMgr::RandomRange(0, RandomMgr::MAX_VALUE, RANDOM_ACTION_CLICK_EXTRA_EXIST,
                                           RANDOM_RESULT_EXIST) < taps->extraOutputRate) {
        result += Draw(taps->extraOutputList, RANDOM_ACTION_CLICK_EXTRA, {}, {});
    }
    for (const Random_data& draw : RandomMgr::GetResult()) {
        result += Format("\n{0}: {1}-{2} -> {3}", Random_action_Name(draw.random_action()), draw.random_min_value(),
                         draw.random_max_value(), draw.random_result_value());
    }
    resultText->SetText(result);
}

#include <network.pb.h>

#include <regex>

#include "engine/Names.h"
#include "game/core/Debug.h"
#include "game/core/RandomMgr.h"
#include "game/proto/Codec.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using namespace GameProto;

// Logs what a pattern for colours finds in a text, and the random numbers that a tap on an object draws. They are the
// same each time. ./play --panel CollectionTest
class CollectionTest : public Component {
public:
    void Created() override { drawButton->click.Add(this, &CollectionTest::RandText); }
    void Started() override;

private:
    void RandText();  // draws what taps on a carrot give, and logs the random numbers

    Button* FIELD(drawButton);
};
COMPONENT(CollectionTest)

void CollectionTest::Started()
{
    const std::regex _inputTagRegex2("#?([0-9a-fA-F]{2}{4})");
    const std::string text = "#11223344";
    for (std::sregex_iterator match(text.begin(), text.end(), _inputTagRegex2), end; match != end; ++match) {
        Debug::Log(std::to_string(match->size()));
        for (const auto& group : *match) Debug::Log(group.str());
    }
}

void CollectionTest::RandText()
{
    constexpr int32_t carrot = 40103;
    const TapEventData* taps = TableDataMgr::GetSingleTapEventData(carrot);
    if (!taps) return;
    RandomMgr::SetSetPrevious(1989);
    RandomMgr::StartRandom();
    auto draw = [](const OutputData& items, Random_action item, const std::vector<int32_t>& count,
                   Random_action amount) {
        if (items.GetRandOutputResult(item) && count.size() > 1) RandomMgr::RandMount(count[0], count[1], amount);
    };
    draw(taps->mainOutputList, RANDOM_ACTION_CLICK_NORMAL, taps->mainOutputCount, RANDOM_ACTION_CLICK_NORMAL_COUNT);
    draw(taps->otherOutputList, RANDOM_ACTION_CLICK_OTHER, taps->otherOutputCount, RANDOM_ACTION_CLICK_OTHER_COUNT);
    bool hasExtra = !taps->extraOutputList.rateLootList.empty() || taps->extraOutputList.defaultLoot;
    if (hasExtra && RandomMgr::RandomRange(0, RandomMgr::MAX_VALUE, RANDOM_ACTION_CLICK_EXTRA_EXIST,
                                           RANDOM_RESULT_EXIST) < taps->extraOutputRate) {
        const MapObjectData* row = taps->extraOutputList.GetRandOutputResult(RANDOM_ACTION_CLICK_EXTRA);
        if (row) Debug::Log(std::to_string(row->id));
    }
    for (const Random_data& one : RandomMgr::GetResult()) {
        Debug::LogFormat("min:{0}max:{1}Value:{2}random_action:{3}RESLUT:{2}", one.random_min_value(),
                         one.random_max_value(), one.random_result_value(), Codec::ShortName(one.random_action()));
    }
}

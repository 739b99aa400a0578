#include "server/Calendar.h"

#include <game_data.pb.h>
#include <google/protobuf/util/json_util.h>

#include <chrono>

#include "engine/assets/Asset.h"
#include "engine/assets/Resources.h"

using engine::Json;
using namespace std::chrono;

namespace {

int64_t Midnight(year_month_day day) { return duration_cast<seconds>(sys_days(day).time_since_epoch()).count(); }

GameProto::Festival_Data Describe(const Calendar::Entry& entry)
{
    GameProto::Festival_Data data;
    Calendar::Read(entry.name, Calendar::Book().At("festivals").At(entry.name), data);
    data.set_start_time(uint64_t(entry.start));
    data.set_end_time(uint64_t(entry.end));
    data.set_month(uint32_t(entry.month));
    return data;
}

}  // namespace

const Json& Calendar::Book()
{
    static const Json book = [] {
        auto file = engine::Resources::Load<engine::TextAsset>("server/calendar");
        if (!file) throw engine::JsonError("there is no calendar");
        return Json::Parse(file->text);
    }();
    return book;
}

void Calendar::Read(const std::string& name, const Json& from, google::protobuf::Message& to)
{
    auto status = google::protobuf::util::JsonStringToMessage(from.ToText(), &to);
    if (!status.ok()) throw engine::JsonError("the calendar's " + name + ": " + status.ToString());
}

// The offers in a row of the calendar take turns, a different one each month. A row that names a month is only for that
// month.
std::vector<Calendar::Entry> Calendar::At(std::string_view kind, int64_t now)
{
    year_month_day today(floor<days>(sys_seconds(seconds(now))));
    auto month = int32_t(unsigned(today.month()));
    std::vector<Entry> all;
    for (const Json& row : Book().At("calendar").Elements()) {
        if (row.Get<std::string>("kind") != kind || row.Get<int32_t>("month", month) != month) continue;
        const auto& offers = row.At("offers").Elements();
        auto turn = size_t(12 * int(today.year()) + month);
        year_month_day last = today.year() / today.month() / std::chrono::last;
        day to = std::min(day(unsigned(row.Get<int32_t>("to"))), last.day());
        Entry entry{offers.at(turn % offers.size()).As<std::string>(), row.Get<int32_t>("id"), month,
                    Midnight(today.year() / today.month() / day(unsigned(row.Get<int32_t>("from")))),
                    Midnight(today.year() / today.month() / to) + 86400};
        if (now >= entry.start && now < entry.end) all.push_back(std::move(entry));
    }
    return all;
}

std::vector<Calendar::Entry> Calendar::StillAt(std::string_view kind, int64_t now)
{
    auto all = At(kind, now);
    return all.empty() ? At(kind, now - mayBeLate) : all;
}

std::optional<GameProto::Festival_Data> Calendar::Festival(int64_t now)
{
    constexpr int64_t announced = 86400;
    for (int64_t time : {now, now + announced}) {
        auto all = At("festival", time);
        if (!all.empty()) return Describe(all.front());
    }
    return {};
}

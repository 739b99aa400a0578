#include "server/desks/GiftCodes.h"

#include <network.pb.h>

#include <chrono>

#include "engine/core/Date.h"
#include "engine/core/Text.h"
#include "server/Calendar.h"
#include "server/Desk.h"
#include "server/SavedGame.h"

using engine::Json;

namespace {

// `news`: when a client last asked for the news, which tell the code of the month.
constexpr const char* Tables = R"(
    CREATE TABLE IF NOT EXISTS gift_codes (user INTEGER, code TEXT, PRIMARY KEY (user, code)) WITHOUT ROWID;
    CREATE TABLE IF NOT EXISTS news (id INTEGER PRIMARY KEY, shown INTEGER);
    INSERT OR IGNORE INTO news SELECT 0, MAX(last) FROM visits;
)";

// The results that the client knows.
enum Result { Given = 0, Unknown = 2, Taken = 3, Over = 5, Failed = 6 };

const Json* Find(const std::string& code)
{
    const auto& codes = Calendar::Book().At("gift_codes").Elements();
    auto found = std::ranges::find(codes, code, [](const Json& one) { return one.Get<std::string>("code"); });
    return found == codes.end() ? nullptr : &*found;
}

int32_t MonthOf(int64_t now)
{
    using namespace std::chrono;
    year_month_day day(floor<days>(sys_seconds(seconds(now))));
    return int32_t(unsigned(day.month()));
}

Result Give(Players& players, int64_t now, uint32_t user, const std::string& code)
{
    const Json* gift = Find(code);
    if (!gift) return Unknown;
    if (gift->Get<int32_t>("month", MonthOf(now)) != MonthOf(now)) return Over;
    // The code of a month returns each year and can then be used again, so it is stored with the year.
    const std::string used = gift->Find("month") ? code + engine::FormatDate(" yyyy", now * 1000) : code;
    Visit visit(players, user, now);
    auto taken = visit.database.Query("SELECT 1 FROM gift_codes WHERE user = @user AND code = @code",
                                      {{"@user", user}, {"@code", used}});
    if (taken.Size() > 0) return Taken;
    visit.database.Run("INSERT INTO gift_codes VALUES (?, ?)", user, used);
    google::protobuf::RepeatedPtrField<GameProto::Common_item> items;
    for (const Json& one : gift->At("list").Elements()) {
        GameProto::Common_item& item = *items.Add();
        item.set_id(one.Get<uint32_t>("id"));
        item.set_count(one.Get<uint32_t>("count"));
    }
    SavedGame::Give(visit.game, items);
    visit.Keep();
    return Given;
}

}  // namespace

std::string gift_codes::Use(Players& players, int64_t now, std::string_view question)
{
    auto asked = Json::TryParse(question);
    const Json *user = asked ? asked->Find("user_id") : nullptr, *code = asked ? asked->Find("code") : nullptr;
    bool isText = user && code && user->GetKind() == Json::Kind::Text && code->GetKind() == Json::Kind::Text;
    int32_t id = isText ? engine::text::ToInt(user->As<std::string>()).value_or(0) : 0;
    // Only players who have played before have a game that can take the gifts.
    Result result = Failed;
    std::string word = isText ? engine::text::Upper(code->As<std::string>()) : "";
    if (id > 0 && players.LastHere(uint32_t(id)) > 0) result = Give(players, now, uint32_t(id), word);

    Json answer = Json::Object({{"code", int32_t(result)}, {"message", ""}});
    if (result == Given) answer["list"] = Find(word)->At("list");
    return answer.ToText();
}

std::string gift_codes::OfMonth(int64_t now)
{
    for (const Json& one : Calendar::Book().At("gift_codes").Elements()) {
        if (one.Get<int32_t>("month", 0) == MonthOf(now)) return one.Get<std::string>("code");
    }
    return "";
}

std::string gift_codes::ShownLast(engine::Database& database, int64_t now)
{
    int64_t shown = database.Scalar("SELECT shown FROM news WHERE EXISTS (SELECT * FROM visits)").Int64();
    database.Run("UPDATE news SET shown = ?", now);
    constexpr int64_t longAgo = 40 * 86400;  // more than a month, because the same code returns after a year
    return shown ? OfMonth(std::max(shown, now - longAgo)) : "";
}

const Subject desks::GiftCodes = {{}, Tables};

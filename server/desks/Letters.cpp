#include "server/desks/Letters.h"

#include <network.pb.h>

#include "engine/core/Format.h"
#include "game/net/NetAPIDef.h"
#include "game/tables/ShopRows.h"
#include "server/Desk.h"
#include "server/desks/Bosses.h"
#include "server/desks/CheckIns.h"
#include "server/desks/Festivals.h"
#include "server/desks/SevenDays.h"
#include "server/SavedGame.h"
#include "server/SavedLists.h"

using namespace GameProto;
using enum NetAPIDef::Id;

namespace {

constexpr int64_t day = 86400, keptFor = 15 * day, never = UINT32_MAX;
constexpr uint32_t gold = 1, gems = 3, flowerSeedling = 20102;
constexpr uint64_t welcomeLetter = 28400101, monthCardLetter = 28400103;

using Letters = google::protobuf::RepeatedPtrField<Mail_data>;

bool HasRewardsToTake(const Mail_data& letter)
{
    return letter.status() != MAIL_STATUS_RECEIVED && !letter.reward_list().empty();
}

bool IsThere(const Mail_data& letter, int64_t now) { return int64_t(letter.display_time()) <= now; }

// Adds a letter's rewards to the answer, but only once. The caller gives the player all of them together.
template <class Answer>
void Claim(Mail_data& letter, const Visit& visit, Answer& answer)
{
    if (HasRewardsToTake(letter)) answer.mutable_list()->MergeFrom(letter.reward_list());
    letter.set_status(MAIL_STATUS_RECEIVED);
    letter.set_expire_time(std::min(letter.expire_time(), uint64_t(visit.now + keptFor)));
}

// Adds a letter that the player sees from `time` on. `title` is the id of the title's text; the letter's own text has
// the next id.
Mail_data& AddLetter(Mail_cache& cache, int64_t time, uint64_t title)
{
    Letters& letters = *cache.mutable_common_list()->mutable_list();
    uint32_t number = 1;
    for (const Mail_data& other : letters) number = std::max(number, other.identity().only_id() + 1);
    Mail_data& letter = *letters.Add();
    letter.mutable_identity()->set_only_id(number);
    letter.set_time(uint64_t(time));
    letter.set_display_time(uint64_t(time));
    letter.set_expire_time(uint64_t(time + keptFor));
    letter.set_title_id(title);
    letter.set_content_id(title + 1);
    return letter;
}

void Enclose(Mail_data& letter, uint32_t id, uint32_t count)
{
    Common_item& gift = *letter.add_reward_list();
    gift.set_id(id);
    gift.set_count(count);
}

Mail_cache FirstLetters(int64_t now)
{
    Mail_cache letters;
    Mail_data& welcome = AddLetter(letters, now, welcomeLetter);
    Enclose(welcome, gold, 100);
    Enclose(welcome, gems, 10);
    Enclose(welcome, flowerSeedling, 3);
    return letters;
}

// Calls `change` with a player's letters, without those that have expired, and stores them afterwards.
template <class Change>
void WithLettersOf(Visit& visit, uint32_t user, Change change)
{
    auto stored = visit.database.Query("SELECT letters FROM mails WHERE user = @user", {{"@user", user}});
    auto cache = stored.Size() ? Codec::Parse<Mail_cache>(stored[0][0].Text()) : FirstLetters(visit.now);
    if (!cache) throw std::runtime_error(engine::Format("the letters of player {0} cannot be read", user));
    RemoveIf(*cache->mutable_common_list()->mutable_list(),
             [&](const Mail_data& letter) { return int64_t(letter.expire_time()) < visit.now; });
    change(*cache, *cache->mutable_common_list()->mutable_list());
    visit.database.Run("REPLACE INTO mails (user, letters) VALUES (?, ?)", user, Codec::Encode(*cache));
}

template <class Change>
void WithLetters(Visit& visit, Change change)
{
    WithLettersOf(visit, visit.user, std::move(change));
}

// Calls `change` with one letter of the player, if it still exists.
template <class Change>
void WithLetter(Visit& visit, const Mail_identity& identity, Change change)
{
    WithLetters(visit, [&](Mail_cache&, Letters& letters) {
        auto meant = std::ranges::find_if(letters, [&](const Mail_data& letter) {
            return letter.identity().only_id() == identity.only_id() && IsThere(letter, visit.now);
        });
        if (meant != letters.end()) change(*meant);
    });
}

void List(Visit& visit, Get_mail_list_response& answer)
{
    bosses::SettleWeek(visit);
    festivals::SendWhatWasLeft(visit);
    check_ins::SendWhatWasSaved(visit);
    check_ins::SendWhatWasLeft(visit);
    seven_days::SendWhatWasLeft(visit);
    WithLetters(visit, [&](const Mail_cache& cache, const Letters& letters) {
        for (const Mail_data& letter : letters) {
            if (!IsThere(letter, visit.now)) continue;
            Mail_data& shown = *answer.mutable_list()->add_list() = letter;
            // The client counts the days that are left to a letter from its time. For paid gems, which wait until they
            // are taken, these days begin anew.
            const bool waits = letter.expire_time() == never;
            const int64_t age = (visit.now - int64_t(letter.time())) % keptFor;
            shown.set_time(waits ? uint64_t(visit.now - age) : letter.expire_time() - keptFor);
        }
        *answer.mutable_month_record() = cache.month_record();
    });
}

void MarkAsRead(Visit& visit, const Update_status_read_event& event)
{
    WithLetter(visit, event.identity(), [](Mail_data& letter) {
        if (letter.status() != MAIL_STATUS_NOT_READ) return;
        letter.set_status(HasRewardsToTake(letter) ? MAIL_STATUS_NOT_RECEIVED : MAIL_STATUS_READ);
    });
}

void Take(Visit& visit, const Received_mail_event& event, Received_mail_response& answer)
{
    WithLetter(visit, event.identity(), [&](Mail_data& letter) { Claim(letter, visit, answer); });
    SavedGame::Give(visit.game, answer.list());
}

void TakeAll(Visit& visit, Received_all_mail_response& answer)
{
    WithLetters(visit, [&](Mail_cache&, Letters& letters) {
        for (Mail_data& letter : letters) {
            if (IsThere(letter, visit.now)) Claim(letter, visit, answer);
        }
    });
    SavedGame::Give(visit.game, answer.list());  // in one loot ball, as the client does
}

void Delete(Visit& visit, const Delete_mail_event& event)
{
    WithLetters(visit, [&](Mail_cache&, Letters& letters) {
        RemoveIf(letters, [&](const Mail_data& letter) {
            return letter.identity().only_id() == event.identity().only_id() && IsThere(letter, visit.now);
        });
    });
}

void DeleteAll(Visit& visit, Game_common_response&)
{
    WithLetters(visit, [&](Mail_cache&, Letters& letters) {
        RemoveIf(letters, [&](const Mail_data& one) { return IsThere(one, visit.now) && !HasRewardsToTake(one); });
    });
}

}  // namespace

void letters::Send(Visit& visit, uint32_t user, uint64_t title,
                   const google::protobuf::RepeatedPtrField<Common_item>& rewards)
{
    WithLettersOf(visit, user, [&](Mail_cache& cache, Letters&) {
        *AddLetter(cache, visit.now, title).mutable_reward_list() = rewards;
    });
}

void letters::AddCardLetters(Visit& visit, const PurchaseData& card)
{
    WithLetters(visit, [&](Mail_cache& cache, Letters&) {
        auto& records = *cache.mutable_month_record();
        auto known = std::ranges::find(records, uint32_t(card.id), &Month_mail_record::month_card_id);
        Month_mail_record& record = known == records.end() ? *records.Add() : *known;
        // A second card begins when the first one ends.
        int64_t begin = std::max(visit.now, int64_t(record.expire_time()));
        record.set_month_card_id(uint32_t(card.id));
        record.set_expire_time(uint64_t(begin + card.continueDays * day));
        for (int32_t i = 0; i < card.continueDays; i++) {
            // Later days begin at midnight, not at the hour of the purchase.
            const int64_t time = std::max(begin, (begin / day + i) * day);
            Mail_data& letter = AddLetter(cache, time, monthCardLetter);
            letter.set_type(MAIL_TYPE_MONTHLYCARD);
            letter.set_month_card_id(uint32_t(card.id));
            if (i == 0) continue;
            Enclose(letter, gems, uint32_t(card.diamondCount));
            letter.set_expire_time(never);  // paid gems wait until they are taken
        }
    });
}

const Subject desks::Letters = {{
                                    {eCTS_MESSAGE_GET_MAIL_LIST, On(List)},
                                    {eCTS_MESSAGE_STATUS_READ, On(MarkAsRead)},
                                    {eCTS_MESSAGE_STATUS_NOT_RECEIVED, On(MarkAsRead)},
                                    {eCTS_MESSAGE_RECEIVED_MAIL, On(Take)},
                                    {eCTS_MESSAGE_DELETE_MAIL, On(Delete)},
                                    {eCTS_MESSAGE_RECEIVED_ALL, On(TakeAll)},
                                    {eCTS_MESSAGE_DELETE_ALL, On(DeleteAll)},
                                },
                                R"(
    CREATE TABLE IF NOT EXISTS mails (user INTEGER PRIMARY KEY, letters BLOB);
)"};

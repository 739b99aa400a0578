#include "server/Mailbox.h"

#include <network.pb.h>

#include "game/net/NetAPIDef.h"
#include "game/proto/Codec.h"
#include "game/tables/ShopRows.h"
#include "server/SavedGame.h"
#include "server/SavedLists.h"

using namespace GameProto;
using enum NetAPIDef::Id;

namespace {

constexpr int64_t day = 86400, keptFor = 15 * day;
constexpr uint32_t gems = 3;

using Letters = google::protobuf::RepeatedPtrField<Mail_data>;

bool HasRewardsToTake(const Mail_data& letter)
{
    return letter.status() != MAIL_STATUS_RECEIVED && !letter.reward_list().empty();
}

bool IsThere(const Mail_data& letter, int64_t now) { return int64_t(letter.display_time()) <= now; }

// All events about a single letter hold nothing but its identity. Null for one that is gone.
std::optional<Mail_data*> Meant(Letters& letters, const MsgData& request)
{
    auto event = Codec::Parse<Update_status_read_event>(request.data.value_or(""));
    if (!event) return {};
    for (Mail_data& letter : letters) {
        if (letter.identity().only_id() == event->identity().only_id()) return &letter;
    }
    return nullptr;
}

// Once: whoever asks again gets nothing.
template <class Answer>
void Claim(Mail_data& letter, Login_data& game, Answer& answer)
{
    if (HasRewardsToTake(letter)) {
        SavedGame::Give(game, letter.reward_list());
        answer.mutable_list()->MergeFrom(letter.reward_list());
    }
    letter.set_status(MAIL_STATUS_RECEIVED);
}

// A letter that comes at a time, with a title and the words that follow it in the table of texts.
Mail_data& Write(Mail_cache& cache, int64_t time, uint64_t title)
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

}  // namespace

Mail_cache Mailbox::New(int64_t now)
{
    Mail_cache letters;
    Mail_data& welcome = Write(letters, now, 28400101);
    Enclose(welcome, 1, 100);
    Enclose(welcome, gems, 10);
    Enclose(welcome, 20102, 3);
    return letters;
}

void Mailbox::AddCardLetters(Mail_cache& letters, const PurchaseData& card, int64_t now)
{
    auto& records = *letters.mutable_month_record();
    auto known = std::ranges::find(records, uint32_t(card.id), &Month_mail_record::month_card_id);
    Month_mail_record& record = known == records.end() ? *records.Add() : *known;
    // A second card begins when the first one ends.
    int64_t begin = std::max(now, int64_t(record.expire_time()));
    record.set_month_card_id(uint32_t(card.id));
    record.set_expire_time(uint64_t(begin + card.continueDays * day));
    for (int32_t i = 0; i < card.continueDays; i++) {
        Mail_data& letter = Write(letters, begin + i * day, 28400103);
        letter.set_type(MAIL_TYPE_MONTHLYCARD);
        letter.set_month_card_id(uint32_t(card.id));
        if (i > 0) Enclose(letter, gems, uint32_t(card.diamondCount));
    }
}

bool Mailbox::Concerns(int32_t cmd) { return cmd >= eCTS_MESSAGE_GET_MAIL_LIST && cmd <= eCTS_MESSAGE_DELETE_ALL; }

bool Mailbox::Answer(Mail_cache& cache, Login_data& game, const MsgData& request, int64_t now,
                     google::protobuf::Message& answer)
{
    Letters& letters = *cache.mutable_common_list()->mutable_list();
    RemoveIf(letters, [&](const Mail_data& letter) { return int64_t(letter.expire_time()) < now; });
    switch (request.cmd) {
        case eCTS_MESSAGE_GET_MAIL_LIST: {
            auto& list = static_cast<Get_mail_list_response&>(answer);
            for (const Mail_data& letter : letters) {
                if (IsThere(letter, now)) *list.mutable_list()->add_list() = letter;
            }
            *list.mutable_month_record() = cache.month_record();
            return true;
        }
        case eCTS_MESSAGE_RECEIVED_ALL:
            for (Mail_data& letter : letters) {
                if (IsThere(letter, now)) Claim(letter, game, static_cast<Received_all_mail_response&>(answer));
            }
            return true;
        case eCTS_MESSAGE_DELETE_ALL:
            RemoveIf(letters, [&](const Mail_data& one) { return IsThere(one, now) && !HasRewardsToTake(one); });
            return true;
    }

    std::optional<Mail_data*> meant = Meant(letters, request);
    if (!meant) return false;
    Mail_data* letter = *meant;
    if (!letter || !IsThere(*letter, now)) return true;
    switch (request.cmd) {
        case eCTS_MESSAGE_STATUS_READ:
        case eCTS_MESSAGE_STATUS_NOT_RECEIVED:
            if (letter->status() == MAIL_STATUS_NOT_READ) {
                letter->set_status(HasRewardsToTake(*letter) ? MAIL_STATUS_NOT_RECEIVED : MAIL_STATUS_READ);
            }
            break;
        case eCTS_MESSAGE_RECEIVED_MAIL:
            Claim(*letter, game, static_cast<Received_mail_response&>(answer));
            break;
        case eCTS_MESSAGE_DELETE_MAIL:
            RemoveIf(letters, [id = letter->identity().only_id()](const Mail_data& one) {
                return one.identity().only_id() == id;
            });
            break;
    }
    return true;
}

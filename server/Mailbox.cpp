#include "server/Mailbox.h"

#include <network.pb.h>

#include "game/net/NetAPIDef.h"
#include "game/proto/Codec.h"
#include "server/SavedGame.h"

using namespace GameProto;
using enum NetAPIDef::Id;

namespace {

constexpr int64_t keptFor = 15 * 86400;

using Letters = google::protobuf::RepeatedPtrField<Mail_data>;

template <class F>
void RemoveIf(Letters& letters, F unwanted)
{
    letters.erase(std::remove_if(letters.begin(), letters.end(), unwanted), letters.end());
}

bool HasRewardsToTake(const Mail_data& letter)
{
    return letter.status() != MAIL_STATUS_RECEIVED && !letter.reward_list().empty();
}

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

}  // namespace

Mail_cache Mailbox::New(int64_t now)
{
    Mail_cache letters;
    Mail_data& welcome = *letters.mutable_common_list()->add_list();
    welcome.mutable_identity()->set_only_id(1);
    welcome.set_time(uint64_t(now));
    welcome.set_display_time(uint64_t(now));
    welcome.set_expire_time(uint64_t(now + keptFor));
    welcome.set_title_id(28400101);
    welcome.set_content_id(28400102);
    for (auto [id, count] : {std::pair(1, 100), std::pair(3, 10), std::pair(20102, 3)}) {
        Common_item& gift = *welcome.add_reward_list();
        gift.set_id(uint32_t(id));
        gift.set_count(uint32_t(count));
    }
    return letters;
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
            *list.mutable_list() = cache.common_list();
            *list.mutable_month_record() = cache.month_record();
            return true;
        }
        case eCTS_MESSAGE_RECEIVED_ALL:
            for (Mail_data& letter : letters) Claim(letter, game, static_cast<Received_all_mail_response&>(answer));
            return true;
        case eCTS_MESSAGE_DELETE_ALL:
            RemoveIf(letters, [](const Mail_data& letter) { return !HasRewardsToTake(letter); });
            return true;
    }

    std::optional<Mail_data*> meant = Meant(letters, request);
    if (!meant) return false;
    Mail_data* letter = *meant;
    if (!letter) return true;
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

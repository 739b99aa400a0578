#include "game/features/mail/MailModel.h"

#include <network.pb.h>

#include <set>
#include <utility>

#include "engine/Names.h"
#include "game/core/Debug.h"
#include "game/core/TimerMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using namespace GameProto;
using enum NetAPIDef::Id;

namespace {

// The server numbers common and special letters separately, so a letter is identified by its level and index together.
std::pair<int32_t, uint32_t> NumberOf(const MailData& mail) { return {mail.level, mail.index}; }
using Letters = std::set<std::pair<int32_t, uint32_t>>;

struct State : Owner {
    Request listRequest{MailModel::RequestMailList};
    std::map<Letters, Claim> rewardRequests;
};
PerGame<State> S;

struct Player {
    bool isLoaded = false;
    std::vector<MailData> mails;
    int32_t unReciveMailCount = 0;
    std::map<int32_t, int64_t> monthCardEnds;
};
PerGame<Player, engine::Ends::WithPlayer> P;

// ---- reads the server's letters in the player's language

std::string Words(uint64_t textId, const std::string& chinese, const std::string& english)
{
    if (textId) return L10NMgr::GetText(int32_t(textId));
    return L10NMgr::Choose(chinese, english);
}

std::string Fill(const std::string& words, const google::protobuf::RepeatedField<uint64_t>& numbers)
{
    switch (numbers.size()) {
        case 1:
            return Format(words, numbers[0]);
        case 2:
            return Format(words, numbers[0], numbers[1]);
        case 3:
            return Format(words, numbers[0], numbers[1], numbers[2]);
        default:
            return words;
    }
}

// Such as "3 July 2026".
std::string LongDate(int64_t seconds)
{
    constexpr const char* months[] = {"January", "February", "March",     "April",   "May",      "June",
                                      "July",    "August",   "September", "October", "November", "December"};
    const engine::Date date = TimerMgr::GetDateTime(seconds);
    return L10NMgr::Choose(Format("{0}年{1}月{2}日", date.year, date.month, date.day),
                           Format("{0} {1} {2}", date.day, months[date.month - 1], date.year));
}

void FillMonthCard(MailData& mail, const Mail_data& sent, const Get_mail_list_response& reply)
{
    if (mail.type != MailType::MonthlyCard) return;
    std::string expireDate;
    int64_t daysLeft = 0;  // after the day of the letter
    for (const Month_mail_record& record : reply.month_record()) {
        if (record.month_card_id() != sent.month_card_id()) continue;
        daysLeft = (int64_t(record.expire_time()) - int64_t(sent.display_time())) / 86400 - 1;
        expireDate = LongDate(int64_t(record.expire_time()));
    }
    // In a letter with a title of its own, {0} stands for the days.
    if (!sent.title_id()) {
        mail.content = Format(mail.content, daysLeft);
        return;
    }
    const PurchaseData* card = TableDataMgr::GetSinglePurchaseData(int32_t(sent.month_card_id()));
    std::string product = card ? L10NMgr::GetText(card->productName) : "";
    mail.title = Format(mail.title, product);
    mail.content = Format(mail.content, product, expireDate, daysLeft);
}

MailData MailDataOf(const Mail_data& sent, const Get_mail_list_response& reply)
{
    MailData mail{.index = sent.identity().only_id(),
                  .level = sent.identity().level(),
                  .type = MailType(sent.type()),
                  .title = Words(sent.title_id(), sent.title_cn(), sent.title_en()),
                  .content = Fill(Words(sent.content_id(), sent.content_cn(), sent.content_en()), sent.template_data()),
                  .sendTime = int64_t(sent.time()),
                  .isRead = sent.status() != MAIL_STATUS_NOT_READ,
                  .isReceive = sent.status() == MAIL_STATUS_RECEIVED};
    for (const Common_item& reward : sent.reward_list()) mail.rewardList.emplace_back(reward);
    FillMonthCard(mail, sent, reply);
    return mail;
}

void RequestMailListCallback(const Get_mail_list_response& reply, Outcome outcome)
{
    if (outcome != Outcome::Yes) return;
    if (P().isLoaded && UIMgr::IsOpen(UIDef::MailUI)) {
        return Debug::Log("服务器回应所有邮件的列表！！！ UI打开 进行阻断True");
    }
    Debug::Log("服务器回应所有邮件的列表！！！ UI未打开 进行数据替换True");
    P() = {.isLoaded = true};
    for (const Mail_data& sent : reply.list().list()) P().mails.push_back(MailDataOf(sent, reply));
    P().unReciveMailCount = int32_t(std::ranges::count(P().mails, false, &MailData::isReceive));
    for (const Month_mail_record& card : reply.month_record()) {
        P().monthCardEnds[int32_t(card.month_card_id())] = int64_t(card.expire_time());
    }
    MailModel::SortAllMail();
    // The event reports the unread letters as they are counted, one by one, beginning with 0.
    for (int32_t counted = 0; counted <= MailModel::UnReadMailCount(); counted++) {
        MailModel::Event_MailUnReadCountChange().Raise(counted);
    }
    MailModel::Event_MonthCardDataRefresh().Raise();
}

// ---- reports to the server what the player does with letters

template <class Event>
Event About(const MailData& mail)
{
    Event event;
    event.mutable_identity()->set_only_id(mail.index);
    event.mutable_identity()->set_level(MAIL_LEVEL(mail.level));
    return event;
}

// Gives rewards that the server has booked. All gems are added up and given last.
void ReceiveReward(const google::protobuf::RepeatedPtrField<Common_item>& items)
{
    std::vector<CommonRewardData> rewards;
    CommonRewardData gems(DirectModificationDataID::Gem, 0);
    for (const Common_item& item : items) {
        Debug::Log("领取了这些邮件！！！");
        if (int32_t(item.id()) == gems.rewardID) {
            gems.rewardCount += int32_t(item.count());
        } else {
            rewards.emplace_back(item);
        }
    }
    if (gems.rewardCount > 0) rewards.push_back(gems);
    if (!rewards.empty()) ComUtil::AddPlayerData(rewards, {.isShown = true});
}

template <class Reply>
void RequestRewards(int32_t cmd, const NetMgr::Message* event, const Letters& letters)
{
    constexpr bool isAll = std::is_same_v<Reply, Received_all_mail_response>;
    auto received = [letters](const Reply& reply, Outcome outcome) {
        Debug::Log(isAll ? "服务器回应所有领取邮件" : "服务器反馈单个邮件的状态修改为领取，并反馈了收取到的物品列表");
        if (outcome != Outcome::Yes) return;
        for (MailData& mail : P().mails) {
            if (letters.contains(NumberOf(mail))) mail.isRead = mail.isReceive = true;
        }
        if (isAll) P().unReciveMailCount = 0;
        ReceiveReward(reply.list());
        MailModel::Event_MailUnReadCountChange().Raise(MailModel::UnReadMailCount());
        MailModel::Event_RewardsReceived().Raise();
    };
    S().rewardRequests[letters].Send(&S(), cmd, event, std::move(received));
}

}  // namespace

void MailModel::RequestMailList()
{
    Debug::Log("请求所有邮件");
    S().listRequest.Forget();
    S().listRequest.Send(&S(), eCTS_MESSAGE_GET_MAIL_LIST, nullptr, RequestMailListCallback);
}

const std::vector<MailData>& MailModel::MailDataList() { return P().mails; }

void MailModel::SortAllMail()
{
    std::ranges::stable_sort(P().mails, {},
                             [](const MailData& mail) { return std::pair(mail.isRead, -mail.sendTime); });
}

void MailModel::ReadMail(size_t place)
{
    MailData& mail = P().mails.at(place);
    if (std::exchange(mail.isRead, true)) return;
    if (mail.HasRewardsToTake()) {
        auto event = About<Update_status_not_received_event>(mail);
        NetMgr::Send(eCTS_MESSAGE_STATUS_NOT_RECEIVED, &event);
        Debug::Log("向服务器请求将单个邮件状态修改为未领取");
    } else {
        auto event = About<Update_status_read_event>(mail);
        NetMgr::Send(eCTS_MESSAGE_STATUS_READ, &event);
        Debug::Log("向服务器请求将单个邮件状态修改为已读");
    }
    Event_MailUnReadCountChange().Raise(UnReadMailCount());
}

void MailModel::ReceiveMail(size_t place)
{
    const MailData& mail = P().mails.at(place);
    if (!mail.HasRewardsToTake()) return;
    auto event = About<Received_mail_event>(mail);
    RequestRewards<Received_mail_response>(eCTS_MESSAGE_RECEIVED_MAIL, &event, {NumberOf(mail)});
    Debug::Log("向服务器请求将单个邮件状态修改为领取");
}

void MailModel::RequestServerRecieveAllMail()
{
    if (std::ranges::none_of(P().mails, &MailData::HasRewardsToTake)) return;
    Letters letters;
    for (const MailData& mail : P().mails) letters.insert(NumberOf(mail));
    RequestRewards<Received_all_mail_response>(eCTS_MESSAGE_RECEIVED_ALL, nullptr, letters);
    Debug::Log("向服务器请求所有领取邮件");
}

void MailModel::RemoveMailData(size_t place)
{
    auto event = About<Delete_mail_event>(P().mails.at(place));
    NetMgr::Send(eCTS_MESSAGE_DELETE_MAIL, &event);
    Debug::Log("向服务器请求将单个邮件状态修改为删除");
    P().mails.erase(P().mails.begin() + ptrdiff_t(place));
}

void MailModel::DeleteMailData()
{
    auto canGo = [](const MailData& mail) {
        if (mail.HasRewardsToTake()) Debug::Log("这里有东西没领取  所以这封邮件不能够被删除");
        return !mail.HasRewardsToTake();
    };
    if (std::erase_if(P().mails, canGo) == 0) return;
    NetMgr::Send(eCTS_MESSAGE_DELETE_ALL);
    Debug::Log("向服务器请求所有删除所有邮件");
    Event_MailUnReadCountChange().Raise(UnReadMailCount());
}

int32_t MailModel::UnReadMailCount() { return int32_t(std::ranges::count(P().mails, false, &MailData::isRead)); }

int32_t MailModel::UnReciveMailCount() { return P().unReciveMailCount; }

std::optional<int32_t> MailModel::MonthCardDaysLeft(int32_t card)
{
    // The client's server time may be some seconds slow, so a new card would seem to last a day longer. Subtracting ten
    // minutes prevents this.
    constexpr int64_t behind = 600;
    auto end = P().monthCardEnds.find(card);
    int64_t left = end == P().monthCardEnds.end() ? 0 : end->second - TimerMgr::GetSeconds();
    return left > 0 ? std::optional(int32_t((left - behind) / 86400)) : std::nullopt;
}

std::string MailModel::DateText(int64_t seconds)
{
    const engine::Date date = TimerMgr::GetDateTime(seconds);
    return Format("{0}-{1}-{2}", date.year, date.month, date.day);
}

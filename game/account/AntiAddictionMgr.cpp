#include "game/account/AntiAddictionMgr.h"

#include <network.pb.h>

#include <algorithm>
#include <utility>

#include "engine/core/Game.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/desktop/Device.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Scene.h"
#include "game/account/MinorNotes.h"
#include "game/account/panels/AntiAddictionUICtrl.h"
#include "game/account/panels/RealNameUICtrl.h"
#include "game/core/TimerMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/presentation/AnimMgr.h"
#include "game/storage/AccountData.h"
#include "game/tables/CommonRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using engine::Date, engine::DateOf, engine::Device, engine::FormatDate, engine::ReadDate;

COMPONENT(AntiAddictionMgr)

namespace {

constexpr int32_t beijing = 8 * 60;  // minutes east of UTC
constexpr int32_t secondsPerHour = 3600;
// A minor's payments must stay below these limits, in yuan. Children, who have no row, may not pay at all.
struct Limit {
    AntiAddictionMgr::Generation generation;
    float once, inAMonth;
};
constexpr Limit limits[] = {{AntiAddictionMgr::Generation::Teens, 50, 200},
                            {AntiAddictionMgr::Generation::Juvenile, 100, 400}};

constexpr float longestFrame = 1;  // seconds; a longer frame means that the game was suspended

enum class Clock { None, Trial, Day };

struct State : Owner {
    bool certified = false;
    bool skipCheck = false;
    AntiAddictionMgr::Generation generation = AntiAddictionMgr::Generation::Adults;
    bool unhealthyGameTime = false;  // the login was at night
    bool isHoliday = false;
    bool isToldToStop = false;  // a notice has told the player to stop

    Clock clock = Clock::None;
    double seconds = 0;      // played in the trial or today, including earlier starts of the game
    int32_t recordHour = 0;  // full hours played for which a notice has been shown
    int32_t savedMinute = 0;
    std::string day;  // the day of the login, in Beijing; `seconds` goes on counting for it after midnight

    Request verification;
};
PerGame<State> S;

AntiAddictionMgr::Generation GenerationByBirthday()
{
    using enum AntiAddictionMgr::Generation;
    Date today = AntiAddictionMgr::GetBeiJingDateTime();
    int32_t birthday = engine::text::ToInt(UserAccount().Birthday).value_or(0);  // such as 20100731
    int32_t age = (today.year * 10000 + today.month * 100 + today.day - birthday) / 10000;
    return age < 8 ? Child : age < 16 ? Teens : age < 18 ? Juvenile : Adults;
}

bool IsNight()
{
    int32_t hour = AntiAddictionMgr::GetBeiJingDateTime().hour;
    return hour >= 22 || hour < 8;
}

bool IsHoliday()
{
    std::string today = FormatDate("yyyy-MM-dd", TimerMgr::GetMillisecond(), beijing);
    return std::ranges::any_of(TableDataMgr::Get<LegalHoliday>().All(),
                               [&](const LegalHoliday* row) { return row->holiday == today; });
}

int32_t SecondsOfToday()
{
    bool isToday = MinorNotes::LoadAddictedDate() == AntiAddictionMgr::GetBeiJingDay();
    return isToday ? MinorNotes::LoadAddictedTime() : 0;
}

double TimeAllowed()
{
    return S().certified ? AntiAddictionMgr::MaxOnlineTime() * secondsPerHour : AntiAddictionMgr::ExperienceTime;
}

bool MustStop()
{
    bool isTimeOver = S().seconds + Time::nearly >= TimeAllowed();
    return isTimeOver || (S().certified && S().unhealthyGameTime);
}

// Tells the player that he has to stop or, without a proved identity, asks for it. This runs in every frame, so the
// notice comes back when other panels or a change of scene have closed it.
void TellToStop()
{
    State& s = S();
    if (UIMgr::IsOpen(UIDef::UnderageTipUI)) return;  // the player reads that notice first
    bool isTold = std::exchange(s.isToldToStop, true);
    if (!isTold) AntiAddictionMgr::Save();
    if (!s.certified) return void(RealNameUICtrl::Demand());
    if (isTold && UIMgr::IsOpen(UIDef::AntiAddictionUI)) return;
    auto* panel = UIMgr::ShowUI<AntiAddictionUICtrl>(UIDef::AntiAddictionUI);
    if (!panel) return;
    s.unhealthyGameTime ? panel->ShowUnhealthyGameTime(Device::Quit)
                        : panel->ShowOfflineTime(AntiAddictionMgr::MaxOnlineTime(), Device::Quit);
}

void NoticeRead(UIBase* hidden)
{
    if (hidden->ObjectName() == UIDef::UnderageTipUI && AntiAddictionMgr::Minor() && MustStop()) TellToStop();
}

}  // namespace

bool AntiAddictionMgr::Certified() { return S().certified; }
bool AntiAddictionMgr::SkipCheck() { return S().skipCheck; }
AntiAddictionMgr::Generation AntiAddictionMgr::GetGeneration() { return S().generation; }
bool AntiAddictionMgr::Minor() { return S().generation != Generation::Adults; }
float AntiAddictionMgr::MaxOnlineTime() { return S().isHoliday ? 3 : 1.5f; }

Date AntiAddictionMgr::GetBeiJingDateTime() { return DateOf(TimerMgr::GetMillisecond(), beijing); }
std::string AntiAddictionMgr::GetBeiJingDay()
{
    return FormatDate("yyyy/M/d 0:00:00", TimerMgr::GetMillisecond(), beijing);
}

void AntiAddictionMgr::Created() { UIMgr::Event_UIHide().Add(this, NoticeRead); }

void AntiAddictionMgr::Initialize(bool certified, bool skipCheck)
{
    State& s = S();
    bool isTiming = s.clock != Clock::None;  // true if the player logs in again in the middle of the game
    StopTiming();
    s.certified = certified;
    s.skipCheck = skipCheck;
    // A notice that told the player to stop may be from the day before.
    if (std::exchange(s.isToldToStop, false) && UIMgr::IsOpen(UIDef::AntiAddictionUI)) {
        UIMgr::HideUI(UIDef::AntiAddictionUI);
    }
    if (certified && UIMgr::IsOpen(UIDef::RealNameUI)) UIMgr::HideUI(UIDef::RealNameUI);
    s.generation = Generation::Adults;
    if (!certified) {
        s.seconds = MinorNotes::LoadExperienceTime();
    } else if (!skipCheck) {
        s.generation = GenerationByBirthday();
        s.unhealthyGameTime = IsNight();
        s.isHoliday = IsHoliday();
        s.seconds = SecondsOfToday();
        s.day = GetBeiJingDay();
        if (Minor()) UIMgr::ShowUI(UIDef::UnderageTipUI);
    }
    if (isTiming) StartTiming();
}

void AntiAddictionMgr::StartTiming()
{
    State& s = S();
    if (s.skipCheck || (s.certified && !Minor())) return;
    s.clock = s.certified ? Clock::Day : Clock::Trial;
    s.recordHour = int32_t(s.seconds) / secondsPerHour;
}

void AntiAddictionMgr::StopTiming()
{
    Save();
    S().clock = Clock::None;
}

void AntiAddictionMgr::Update()
{
    State& s = S();
    if (s.clock == Clock::None || engine::Scene::IsPaused()) return;
    s.seconds = std::min(s.seconds + std::min(Time::RealDelta(), longestFrame), TimeAllowed());
    if (MustStop()) return TellToStop();
    int32_t minutes = int32_t(s.seconds + Time::nearly) / 60, hours = minutes / 60;
    // Otherwise whoever kills the program gets up to an hour back.
    if (std::exchange(s.savedMinute, minutes) != minutes) Save();
    if (hours <= s.recordHour) return;
    s.recordHour = hours;
    if (auto* panel = UIMgr::ShowUI<AntiAddictionUICtrl>(UIDef::AntiAddictionUI)) panel->ShowOnlineTime(hours, {});
}

void AntiAddictionMgr::Paused(bool paused)
{
    if (paused) Save();
}

void AntiAddictionMgr::Quit() { Save(); }

void AntiAddictionMgr::Save()
{
    auto seconds = int32_t(S().seconds + Time::nearly);
    if (S().clock == Clock::Trial) MinorNotes::SaveExperienceTime(seconds);
    if (S().clock == Clock::Day && S().day == GetBeiJingDay()) MinorNotes::SaveAddictedTime(seconds);
}

bool AntiAddictionMgr::CheckPurchaseAmount(float price)
{
    if (!Certified()) {
        UIMgr::ShowUI(UIDef::RealNameUI);
        return false;
    }
    if (SkipCheck() || !Minor()) return true;
    auto refuse = [](int32_t why) {
        AnimMgr::PlayThirdLevelTip(why);
        return false;
    };
    constexpr int32_t tooYoungToBuy = 30900120, tooMuchAtOnce = 30900121, tooMuchInAMonth = 30900122;
    const Limit* limit = std::ranges::find(limits, GetGeneration(), &Limit::generation);
    if (limit == std::end(limits)) return refuse(tooYoungToBuy);
    if (price >= limit->once) return refuse(tooMuchAtOnce);
    float month = price + float(UserAccount().MothlyRecharge);
    if (month >= limit->inAMonth) return refuse(tooMuchInAMonth);
    return true;
}

// ---- proving an identity

static int32_t FailuresOfToday()
{
    bool isToday = MinorNotes::LoadRealNameDate() == AntiAddictionMgr::GetBeiJingDay();
    return isToday ? MinorNotes::LoadRealNameCount() : 0;
}

void AntiAddictionMgr::ProveIdentity(const std::string& name, const std::string& idCard,
                                     std::function<void(bool isProved)> decided)
{
    using namespace GameProto;
    constexpr int32_t triedTooOften = 30900110, typeYourNumber = 30900111, typeYourName = 30900112;
    constexpr int32_t tryAgainLater = 30900113, pleaseWriteToUs = 30900114, ageIsConfirmed = 30900115;
    constexpr int32_t notConfirmed = 30900116;
    if (S().verification.IsUnderWay()) return;
    if (FailuresOfToday() >= Max_Verify_Count) return AnimMgr::PlayThirdLevelTip(triedTooOften);
    if (!VerifyIDCard(idCard)) return AnimMgr::PlayThirdLevelTip(typeYourNumber);
    if (!VerifyName(name)) return AnimMgr::PlayThirdLevelTip(typeYourName);

    auto answered = [idCard, decided](const Id_card_cert_response& reply, Outcome outcome) {
        if (outcome != Outcome::Yes) return;
        switch (reply.status()) {
            case ID_CARD_CERT_STATUS_SUCCESS:
                AnimMgr::PlayThirdLevelTip(ageIsConfirmed);
                UserAccount().Birthday = idCard.substr(6, 8);
                Initialize(true, false);
                return decided(true);
            case ID_CARD_CERT_STATUS_NIL:
            case ID_CARD_CERT_STATUS_NAME_EMPTY:
            case ID_CARD_CERT_STATUS_NAME_ERROR:
            case ID_CARD_CERT_STATUS_ID_CARD_EMPTY:
            case ID_CARD_CERT_STATUS_ID_CARD_ERROR:
            case ID_CARD_CERT_STATUS_ID_CARD_NOT_EXIST:
            case ID_CARD_CERT_STATUS_DATA_MISMATCHING: {
                int32_t failures = FailuresOfToday() + 1;
                MinorNotes::SaveRealNameCount(failures);
                MinorNotes::SaveRealNameDate(GetBeiJingDay());
                AnimMgr::PlayThirdLevelTip(notConfirmed, Max_Verify_Count - failures);
                return decided(false);
            }
            case ID_CARD_CERT_STATUS_SYSTEM_ERROR:
                return AnimMgr::PlayThirdLevelTip(tryAgainLater);
            case ID_CARD_CERT_STATUS_ERROR:
                return AnimMgr::PlayThirdLevelTip(pleaseWriteToUs);
            default:
                return;
        }
    };
    Id_card_cert_event event;
    event.set_id_card(idCard);
    event.set_name(name);
    S().verification.Send(&S(), NetAPIDef::eCTS_LOGIN_ID_CARD_CERT, &event, answered);
}

bool AntiAddictionMgr::VerifyBirthday(std::string_view birthday) { return ReadDate("yyyyMMdd", birthday).has_value(); }

// The 18 characters are an area, a birthday, a number for people born that day, and a check character.
bool AntiAddictionMgr::VerifyIDCard(std::string_view number)
{
    constexpr int32_t weights[] = {7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2};
    if (number.size() != 18) return false;
    int32_t sum = 0;
    for (size_t i = 0; i < 17; i++) {
        if (number[i] < '0' || number[i] > '9') return false;
        sum += (number[i] - '0') * weights[i];
    }
    return number[17] == "10X98765432"[sum % 11];
}

// Chinese characters; a dot may stand between two of them.
bool AntiAddictionMgr::VerifyName(std::string_view name)
{
    bool afterLetter = false;
    for (char32_t letter : engine::text::Decode(name)) {
        bool isLetter = letter >= 0x4E00 && letter <= 0x9FA5;
        if (!isLetter && (letter != U'·' || !afterLetter)) return false;
        afterLetter = isLetter;
    }
    return afterLetter;
}

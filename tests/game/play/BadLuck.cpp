#include <network.pb.h>

#include "engine/core/Time.h"
#include "engine/Names.h"
#include "game/account/AntiAddictionMgr.h"
#include "game/account/LoginUIModel.h"
#include "game/account/MinorNotes.h"
#include "game/native/DesktopNative.h"
#include "game/native/ZendraNativeCallGame.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/net/ReplyRule.h"
#include "game/proto/Codec.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/game/play/CarelessPlayer.h"

using Player = CarelessPlayer;

namespace {

// The player goes on as if nothing had happened.
void PlayOn(Player& player)
{
    player.Play(int(player.Dice(3)));
    player.Wait(player.Dice(60) / 10.0);
}

void ConnectionBreaks(Player& player)
{
    player.listener->HangUp();
    PlayOn(player);
}

void AnswersAreLost(Player& player)
{
    player.losesAnswers = true;
    player.Play(int(player.Dice(3)) + 1);
    player.listener->HangUp();
    player.losesAnswers = false;
    PlayOn(player);
}

void AnswersAreHeldBack(Player& player)
{
    player.isSlow = true;
    player.Play(int(player.Dice(3)) + 1);
    player.isSlow = false;
    player.listener->SendUnasked();
    PlayOn(player);
}

// Nothing is lost, but every answer is slow, even those of the login.
void AnswersAreSlow(Player& player)
{
    player.distance = 0.2;
    if (player.Dice(2)) player.StartAgain();
    player.Play(int(player.Dice(6)) + 2);
    player.ComeHome();
    player.distance = 0;
}

// The rule for the answer to a request. Null for kept reports (even numbers), which are no requests, and for logins.
const ReplyRule* RuleFor(const MsgData& request)
{
    bool isLogin = request.cmd >= NetAPIDef::eCTS_LOGIN_LOGIN && request.cmd <= NetAPIDef::eCTS_LOGIN_GUEST_REGISTER;
    const ReplyRule* rule = ReplyRule::Find(request.cmd + 1);
    return request.flow % 2 && !isLogin && NetMgr::IsLoggedIn() && rule && rule->type ? rule : nullptr;
}

// Answers a request with a status that the game does not know.
void Refuse(GameServer& server, const MsgData& request)
{
    const ReplyRule* rule = RuleFor(request);
    if (!rule) return;
    std::unique_ptr<google::protobuf::Message> answer(rule->type->New());
    const auto* status = answer->GetDescriptor()->FindFieldByName("status");
    if (!status || status->is_repeated()) return;
    answer->GetReflection()->SetEnumValue(answer.get(), status, 77);
    server.Reply(*answer);
}

void RequestsAreRefused(Player& player)
{
    auto heard = player.server->Heard;
    player.server->Heard = [&player, heard, refuses = true](const MsgData& request) mutable {
        heard(request);
        // Stop refusing once the game is loaded again, which needs real answers.
        refuses &= request.cmd != NetAPIDef::eCTS_GAMESER_GET_GAME_INFO;
        if (refuses) Refuse(*player.server, request);
    };
    player.Play(int(player.Dice(4)) + 2);
    player.Wait(1);
    player.server->Heard = heard;
    player.driver->Step(70, 5);  // long enough for the game to repeat its requests, which it does after a minute
}

// Adds to each list an entry with an id that this game does not know.
void AddUnknownEntries(google::protobuf::Message& message)
{
    using google::protobuf::FieldDescriptor;
    constexpr uint32_t unknown = 987654;
    const auto& fields = *message.GetReflection();
    const auto& type = *message.GetDescriptor();
    for (int i = 0; i < type.field_count(); i++) {
        const FieldDescriptor* field = type.field(i);
        if (field->cpp_type() != FieldDescriptor::CPPTYPE_MESSAGE) continue;
        if (field->name() == "include_objects") continue;  // the server would no longer recognise the loot ball
        if (!field->is_repeated()) {
            if (fields.HasField(message, field)) AddUnknownEntries(*fields.MutableMessage(&message, field));
            continue;
        }
        int count = fields.FieldSize(message, field);
        for (int one = 0; one < count; one++) AddUnknownEntries(*fields.MutableRepeatedMessage(&message, field, one));
        auto* added = fields.AddMessage(&message, field);
        if (count) added->CopyFrom(fields.GetRepeatedMessage(message, field, count - 1));
        for (const char* name : {"id", "only_id"}) {
            const FieldDescriptor* id = added->GetDescriptor()->FindFieldByName(name);
            if (id && id->cpp_type() == FieldDescriptor::CPPTYPE_UINT32)
                added->GetReflection()->SetUInt32(added, id, unknown);
        }
    }
}

void AnswerAsANewerServer(GameServer& server, const MsgData& request)
{
    const ReplyRule* rule = RuleFor(request);
    if (!rule) return;
    GameServer::Session session{uint32_t(LoginUIModel::UserAccount().userID)};
    auto answer = server.Answer(session, request);
    std::unique_ptr<google::protobuf::Message> message(rule->type->New());
    if (!answer || !message->ParseFromString(answer->data.value_or(""))) return;
    AddUnknownEntries(*message);
    server.Reply(*message);
}

void ServerIsNewer(Player& player)
{
    auto heard = player.server->Heard;
    player.server->Heard = [&player, heard, isAsking = false](const MsgData& request) mutable {
        if (isAsking) return;
        heard(request);
        isAsking = request.cmd != NetAPIDef::eCTS_GAMESER_GET_GAME_INFO;  // the saved game arrives unchanged
        if (isAsking) AnswerAsANewerServer(*player.server, request);
        isAsking = false;
    };
    player.mayBeRefused = true;
    player.StartAgain();
    player.Play(int(player.Dice(6)) + 2);
    player.server->Heard = heard;
    player.StartAgain();
}

void ServerIsDown(Player& player)
{
    player.KillServer();
    PlayOn(player);
    player.OpenServer();
    player.StartServer();
}

void WindowIsMinimised(Player& player)
{
    player.loop->Handle({engine::InputEvent::Kind::Minimised});
    player.Wait(player.Dice(60) / 10.0);
    player.loop->Handle({engine::InputEvent::Kind::Restored});
}

void ProgramIsKilled(Player& player)
{
    player.LetHoursPass();
    player.StartAgain();
}

void WindowCloses(Player& player)
{
    player.loop->Handle({engine::InputEvent::Kind::Close});
    ProgramIsKilled(player);
}

// The game's clock stands still while the device's and the server's clocks go on.
void MachineSleeps(Player& player)
{
    int64_t slept = player.LetHoursPass();
    player.mayBeRefused = true;
    engine::Time::SetLocal(engine::Time::LocalMilliseconds() + slept, engine::Time::ZoneMinutes());
    PlayOn(player);
}

// From now on the server's clock is up to two seconds ahead of the game's or behind it.
void ClocksDrift(Player& player)
{
    int64_t apart = int64_t(player.Dice(4001)) - 2000;
    player.server->Now = [&player, apart] { return player.Now() + apart; };
    PlayOn(player);
}

// Another player logs in on the same device. The two take turns: a guest, and one with an account.
void AnotherPlayerLogsIn(Player& player)
{
    player.losesAnswers = player.Dice(2);  // some requests may have no answer yet when the account changes
    player.Play(2);
    player.losesAnswers = false;
    player.Wait(0.1);  // otherwise the title screen would receive the last key that was pressed
    bool isGuest = !LoginUIModel::IsThirdpartyAccount();
    DesktopNative::Get().signsIn = isGuest ? R"({"id":"sister", "url":"https://faces.example/7", "name":"阿雅"})" : "";
    ZendraNativeCallGame::Call("NativeSwitchAccount");
    player.Arrive();
    player.noticed += player.ChangesAfterRestart();
}

// The player signs out in the settings and logs in again.
void PlayerSignsOut(Player& player)
{
    player.Play(1);
    if (!player.IsAtHome()) player.ComeHome();
    UIMgr::ShowUI(UIDef::SettingUI);
    // At least a moment, or the title screen would receive the last key that was pressed.
    player.Wait(0.1 + player.Dice(10) / 10.0);
    player.TapOneOf({"signOutButton"});
    player.UntilTheIslandStands();
}

void ProveIdentity(Player& player, const char* idCard)
{
    GameServer::Session session{uint32_t(LoginUIModel::UserAccount().userID)};
    GameProto::Id_card_cert_event event;
    event.set_id_card(idCard);
    player.server->Answer(session, {NetAPIDef::eCTS_LOGIN_ID_CARD_CERT, 1, Codec::Encode(event)});
}

void ReplaceText(Player& player, const char* field, const char* text)
{
    player.TapAt(field);
    player.driver->Press(engine::Key::End);
    for (int letter = 0; letter < 40; letter++) player.driver->Press(engine::Key::Backspace);
    player.driver->Type(text);
}

// The player plays until the time is used up: the trial time of players without a proof of identity, or the daily time
// of a minor. In the end the player proves to be an adult and restarts the program.
void PlayingTimeRunsOut(Player& player)
{
    constexpr const char *adult = "11010519491231002X", *minor = "110105201403120028", *withoutBirthday = "110105";
    if (!LoginUIModel::UserAccount().userID) return;  // the player has not logged in yet
    const int32_t left = int32_t(player.Dice(60));
    const bool isTrial = player.Dice(2);
    ProveIdentity(player, isTrial ? withoutBirthday : minor);
    MinorNotes::SaveExperienceTime(AntiAddictionMgr::ExperienceTime - left);
    MinorNotes::SaveAddictedTime((player.Dice(2) ? 10800 : 5400) - left);
    player.listener->HangUp();  // the client learns the new limits at the next login
    player.Wait(8);             // after earlier breaks, it pauses for up to six seconds first
    AntiAddictionMgr::StartTiming();
    player.Play(int(player.Dice(8)) + 2);
    player.driver->Step(60, 3);
    AntiAddictionMgr::Save();
    // Some time may be left, because the title screen does not use it up.
    bool isOver = isTrial ? MinorNotes::LoadExperienceTime() >= AntiAddictionMgr::ExperienceTime
                          : MinorNotes::LoadAddictedTime() >= AntiAddictionMgr::MaxOnlineTime() * 3600;
    const std::string_view notice = isTrial ? UIDef::RealNameUI : UIDef::AntiAddictionUI;
    if (isOver && NetMgr::IsOnline() && !UIMgr::IsOpen(notice) && !UIMgr::IsOpen(UIDef::UnderageTipUI)) {
        player.noticed += engine::Format("the playing time is used up, but instead of {0} the player sees {1}\n",
                                         notice, CarelessPlayer::TopPanel());
    }
    if (isTrial && NetMgr::IsLoggedIn() && player.driver->Visible("RealNameUI/nameInput")) {
        constexpr const char* name = "王小明";
        ReplaceText(player, "RealNameUI/nameInput", name);
        ReplaceText(player, "RealNameUI/idCardInput", player.Dice(2) ? adult : minor);
        // False when something covers the form, or when the end of a festival has just closed it: it returns empty.
        bool isSent = player.TapOneOf({"comfirmButton"}) && player.driver->Text("RealNameUI/nameInput") == name;
        // The server first answers all earlier reports, which may take a while.
        for (int second = 0; second < 20 && isSent && UIMgr::IsOpen(UIDef::RealNameUI); second++) player.Wait(1);
        if (isSent && UIMgr::IsOpen(UIDef::RealNameUI))
            player.noticed += "RealNameUI is still open 20 s after the player sent a valid identity card\n";
        player.Play(2);
    }
    player.TapAt("AntiAddictionUI/confirmButton");
    ProveIdentity(player, adult);
    ProgramIsKilled(player);
}

constexpr BadLuck all[] = {
    {"nothing goes wrong", [](Player&) {}},
    {"the connection breaks", ConnectionBreaks},
    {"answers are lost", AnswersAreLost},
    {"answers are held back", AnswersAreHeldBack},
    {"answers are slow", AnswersAreSlow},
    {"requests are refused", RequestsAreRefused},
    {"the server sends entries with unknown ids", ServerIsNewer},
    {"the server is down", ServerIsDown},
    {"the window is minimised", WindowIsMinimised},
    {"the window is closed", WindowCloses},
    {"the program is killed", ProgramIsKilled},
    {"the machine sleeps", MachineSleeps},
    {"the clocks drift", ClocksDrift},
    {"another player logs in", AnotherPlayerLogsIn},
    {"the player signs out", PlayerSignsOut},
    {"the playing time runs out", PlayingTimeRunsOut},
};

}  // namespace

const std::span<const BadLuck> badLuck = all;

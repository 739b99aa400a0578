#include "game/net/SentMessages.h"

#include "engine/assets/Bytes.h"
#include "engine/assets/Files.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "game/core/Debug.h"
#include "game/net/ReplyRule.h"

using engine::ByteReader;
using engine::Files;
using engine::Format;

namespace {

constexpr std::string_view SEND_CACHE_FILE = "{0}/Sended_{1:D8}.dat";
constexpr std::string_view UNSEND_CACHE_FILE = "{0}/UnSend.dat";

// Whether the command can be that of a report: the server answers each report with a status. The login would wait
// forever for the answer to another command.
bool IsReport(int32_t cmd)
{
    const ReplyRule* answer = ReplyRule::Find(cmd + 1);
    return answer && answer->type;
}

// Reads one message from either kind of file: cmd, flow, length, body. A missing body is stored as an empty one.
// Returns nullopt if the file is damaged.
std::optional<MsgData> ReadRecord(ByteReader& file)
{
    auto cmd = file.Number<int32_t>();
    auto flow = file.Number<int32_t>();
    auto body = file.ReadString();
    if (!body || !IsReport(*cmd)) return {};
    return MsgData{*cmd, *flow, std::string(*body)};
}

}  // namespace

void SentMessages::Save(const MsgData& message) const
{
    std::string bytes;
    // Load compares the first number with the file's name; ReadRecord reads the rest.
    engine::PutNumber(bytes, message.flow);
    engine::PutNumber(bytes, message.cmd);
    engine::PutNumber(bytes, message.flow);
    engine::WriteString(bytes, message.data ? std::string_view(*message.data) : "");
    // No fsync, which would cost a frame. So the file survives a crash of the program, but perhaps not of the machine.
    if (Files::WriteAt(Format(SEND_CACHE_FILE, folder, message.flow), 0, bytes)) return;
    Debug::LogError(Format("NetMgr+Cache SaveSendedMessage:{0}", message.flow));
}

void SentMessages::Remove(int32_t flow) const
{
    std::string path = Format(SEND_CACHE_FILE, folder, flow);
    if (!Files::Exists(path)) return Debug::LogError(Format("要删除的文件不存在：{0}", path));
    Files::Delete(path);
}

void SentMessages::Clear() const
{
    Debug::Log("NetMgr+Cache 清除所有本地缓存");
    Files::Delete(folder);
}

std::vector<MsgData> SentMessages::Load(int32_t applied) const
{
    Files::MakeFolder(folder);
    auto names = Files::List(folder, "Sended_*.dat");
    Debug::Log(Format("NetMgr+Cache 本地缓存中有{0}条已发送信息", names.size()));

    std::vector<MsgData> missing;
    for (const std::string& name : names) {
        std::string path = folder + "/" + name;
        auto number = engine::text::ToInt(name.substr(7, name.size() - 11));  // 12 in "Sended_00000012.dat"
        std::string bytes = Files::Read(path).value_or("");
        ByteReader file(bytes);
        if (!number || file.Number<int32_t>() != number) {
            Debug::LogError(Format("文件：{0}被篡改，msgID不一致！", path));
        } else if (*number <= applied) {
            Debug::Log(Format("文件：{0}中的msgID：{1}已经落后于服务器，清除该缓存！", path, *number));
            Files::Delete(path);
        } else if (auto message = ReadRecord(file)) {
            Debug::Log(Format("文件：{0}中的msgID：{1}已经超过服务器，显然服务器没有收到该请求，需要重新发送！", path,
                              *number));
            if (message->data->empty()) message->data.reset();
            message->flow = *number;
            missing.push_back(std::move(*message));
        } else {
            Debug::LogError(Format("NetMgr+Cache LoadSendedMessage: {0}", path));
        }
    }
    std::ranges::sort(missing, {}, &MsgData::flow);
    if (!missing.empty()) {
        Debug::Log(Format("NetMgr+Cache 本地缓存中有{0}条已发送信息未成功送达，重新发送", missing.size()));
    }
    return missing;
}

std::vector<MsgData> SentMessages::LoadUnsent() const
{
    std::vector<MsgData> messages;
    auto bytes = Files::Read(Format(UNSEND_CACHE_FILE, folder));
    if (!bytes) return messages;
    ByteReader file(*bytes);
    while (file.Left()) {
        auto message = ReadRecord(file);
        if (!message) {
            Debug::LogError("NetMgr+Cache LoadUnSendMessage Error:" + std::to_string(file.Left()));
            break;
        }
        messages.push_back(std::move(*message));
    }
    Debug::Log(Format("NetMgr+Cache 本地缓存中有{0}条未发送信息", messages.size()));
    return messages;
}

void SentMessages::RemoveUnsent() const { Files::Delete(Format(UNSEND_CACHE_FILE, folder)); }

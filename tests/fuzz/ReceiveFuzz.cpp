// Decodes bytes in the same way as the thread that receives messages from the network. Used by the fuzzer (see
// CMakeLists.txt), and by CorpusTest with the inputs that the fuzzer has found.
#include <network.pb.h>

#include "game/net/MsgTool.h"
#include "game/net/ReplyRule.h"
#include "game/proto/Codec.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    static const std::vector<uint8_t> unused(256);
    MsgTool tool(unused, unused);
    std::string_view rest(reinterpret_cast<const char*>(data), size);
    while (!rest.empty()) {
        // Pass the bytes on in pieces of different lengths, so that messages are cut anywhere.
        std::string_view read = rest.substr(0, 1 + uint8_t(rest[0]) % 64 * 16);
        rest.remove_prefix(read.size());
        try {
            // Without encryption, the fuzzer finds valid messages sooner.
            for (const MsgData& frame : tool.Decode(read, false)) {
                const ReplyRule* rule = ReplyRule::Find(frame.cmd);
                if (!rule || !rule->type || !frame.data) continue;
                std::unique_ptr<google::protobuf::Message> message(rule->type->New());
                if (!Codec::ParseInto(*frame.data, *message)) continue;
                rule->judge(message.get());
                Codec::ToJson(*message, Codec::Json::Log);
            }
        } catch (const MsgTool::Damaged&) {
        } catch (const MsgTool::Oversized&) {
            return 0;
        }
    }
    return 0;
}

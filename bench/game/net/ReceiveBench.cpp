#include <network.pb.h>

#include "bench/Compare.h"
#include "game/core/ConnectionConfig.h"
#include "game/net/NetAPI.h"
#include "game/net/NetAPIDef.h"
#include "game/proto/Codec.h"

using namespace GameProto;

namespace {

// A page of a ranking, as the server sends it.
Rank_response Ranking()
{
    Rank_response response;
    response.set_status(GAME_COMMON_STATUS_SUCCESS);
    for (uint32_t place = 1; place <= 20; ++place) {
        Rank_info& info = *response.mutable_data()->add_info();
        info.set_user_id(10000 + place);
        info.mutable_player_data()->set_name("player of place " + std::to_string(place));
        info.mutable_player_data()->set_icon(6553700);
        info.mutable_player_data()->set_vip_level(place % 7);
    }
    return response;
}

const bench::Rows receive([] {
    const ConnectionConfig& config = ConnectionConfig::Get();
    std::string body = Codec::Encode(Ranking());
    std::string stream;
    MsgTool server(config.encryptMap, config.decryptMap);
    for (int32_t i = 0; i < 1000; ++i) {
        stream += server.Encode({NetAPIDef::eSTC_RANK_REQUEST_RANK_EVENT, 2 * i + 1, body});
    }

    bench::Compare(
        "1,000 frames received", 2,
        [&] {
            MsgTool tool(config.encryptMap, config.decryptMap);
            std::deque<ReceivedMessage> queue;
            for (size_t at = 0; at < stream.size(); at += 8192) {
                for (MsgData& frame : tool.Decode(std::string_view(stream).substr(at, 8192))) {
                    queue.push_back(NetAPI::Parse(std::move(frame)));
                }
            }
        },
        [&] {
            std::deque<Rank_response> queue;
            for (int i = 0; i < 1000; ++i) queue.emplace_back().ParseFromString(body);
        });
});

}  // namespace

#pragma once
#include "game/core/PlayerData.h"
#include "game/net/NetAPIDef.h"
#include "game/proto/Codec.h"
#include "server/GameServer.h"

namespace GameProto {
class Login_data;
}

// Sends the server a question in the player's name, without the game's client, and returns the answer.
template <class Answer, class... Question>
Answer AskServer(GameServer& server, int32_t cmd, const Question&... question)
{
    GameServer::Session session{uint32_t(PlayerData::UserID())};
    return *Codec::Parse<Answer>(server.Answer(session, {cmd, 1, Codec::Encode(question)...})->data.value_or(""));
}

// The player's whole game as the server has saved it.
template <class Game = GameProto::Login_data>
Game GameAtTheServer(GameServer& server)
{
    return AskServer<Game>(server, NetAPIDef::eCTS_GAMESER_GET_GAME_INFO);
}

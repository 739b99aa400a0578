#pragma once
#include <string>

namespace google::protobuf {
class Message;
}

// Simulated players and the first alliances have an English name beside their Chinese one, and these alliances an
// English notice. Players who play in English read those.
class EnglishNames {
public:
    static const std::string& Of(const std::string& text);     // the text itself when it has no English form
    static void Translate(google::protobuf::Message& answer);  // all texts in the message
};

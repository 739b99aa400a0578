#pragma once
#include <string>

namespace google::protobuf {
class Message;
}

// The first players and alliances have an English name beside their own, and alliances an English notice. Who plays in
// English reads those.
class EnglishNames {
public:
    static const std::string& Of(const std::string& text);  // itself without any
    static void Translate(google::protobuf::Message& answer);
};

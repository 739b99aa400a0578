#pragma once
#include <cstdint>
#include <string>

// The name, description and rarity of a map object or a currency.
class CommonObjectMessage {
public:
    explicit CommonObjectMessage(int32_t id);
    static CommonObjectMessage GetCommonObjectMessage(int32_t id) { return CommonObjectMessage(id); }

    int32_t ID() const { return id; }
    const std::string& Name() const { return name; }
    const std::string& Describe() const { return describe; }
    int32_t Rarity() const { return rarity; }  // 1 to 7, 0 for an unknown id

private:
    int32_t id;
    std::string name, describe;
    int32_t rarity = 0;
};

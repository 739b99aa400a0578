#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/assets/Record.h"

// The languages that texts may be written in, as the files under assets/texts name them.
enum class TextColumn { CN, EN, TC, ES, DE, FR, JA, RU, IT, KO, AR, PT, NL, TH, PL, VT, ML, TR, PH, ID };
ENUM_NAMES(TextColumn, CN, EN, TC, ES, DE, FR, JA, RU, IT, KO, AR, PT, NL, TH, PL, VT, ML, TR, PH, ID)

struct TextTableData {
    int32_t id = 0;
    std::vector<std::string> texts;  // indexed by TextColumn; may be shorter than the list of languages

    const std::string& In(TextColumn language) const;  // empty when there is no translation
};

// All texts of the game by their ids. They are written one a line, "20000001  登录 | Log in", below a line that names
// their languages: "languages CN | EN". \n stands for a new line, and # begins a comment.
class TextDataSet {
public:
    explicit TextDataSet(std::string_view source);

    const TextTableData* GetDataByID(int32_t id) const;  // null, with a log line, when there is none
    const std::vector<TextTableData>& GetAllData() const { return rows; }

private:
    void Read(std::string_view line, std::vector<TextColumn>& languages);

    std::vector<TextTableData> rows;
    std::unordered_map<int32_t, size_t> places;
};

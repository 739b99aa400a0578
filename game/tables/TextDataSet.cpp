#include "game/tables/TextDataSet.h"

#include "engine/core/Text.h"
#include "game/core/Debug.h"

namespace text = engine::text;

const std::string& TextTableData::In(TextColumn language) const
{
    static const std::string none;
    return size_t(language) < texts.size() ? texts[size_t(language)] : none;
}

TextDataSet::TextDataSet(std::string_view source)
{
    std::vector<TextColumn> languages;
    for (const std::string& line : text::Split(source, '\n')) Read(text::Trim(line), languages);
    for (size_t place = 0; place < rows.size(); place++) {
        bool isNew = places.emplace(rows[place].id, place).second;
        if (!isNew) Debug::LogErrorFormat("{0}表中Id{1}重复", "TextTableData", rows[place].id);
    }
}

void TextDataSet::Read(std::string_view line, std::vector<TextColumn>& languages)
{
    if (line.empty() || line.starts_with('#')) return;
    std::string_view first = line.substr(0, line.find(' ')), rest = line.substr(first.size());
    if (first == "languages") {
        languages.clear();
        for (const std::string& name : text::Split(rest, '|')) {
            auto language = EnumNamesOf(TextColumn()).Find(text::Trim(name));
            if (!language) return Debug::LogErrorFormat("Texts are written in no language called {0}", name);
            languages.push_back(TextColumn(*language));
        }
        return;
    }

    auto id = text::ToInt(first);
    auto texts = text::Split(rest, '|');
    if (!id || texts.size() > languages.size()) return Debug::LogErrorFormat("This is no line of texts: {0}", line);
    TextTableData& row = rows.emplace_back();
    row.id = *id;
    for (size_t i = 0; i < texts.size(); i++) {
        row.texts.resize(std::max(row.texts.size(), size_t(languages[i]) + 1));
        row.texts[size_t(languages[i])] = text::Replace(text::Trim(texts[i]), "\\n", "\n");
    }
}

const TextTableData* TextDataSet::GetDataByID(int32_t id) const
{
    if (rows.empty()) Debug::LogError("TextTableData未导入Asset");
    auto place = places.find(id);
    if (place != places.end()) return &rows[place->second];
    Debug::LogErrorFormat("{0}中数据表中不包含此ID{1}", "TextTableData", id);
    return nullptr;
}

#include <nlohmann/json.hpp>

#include "bench/Compare.h"
#include "engine/assets/Resources.h"
#include "game/tables/TableFile.h"

namespace {

void Tables()
{
    std::vector<std::string> texts;
    for (int name = 0; name <= int(TableDataName::WordBlockListTable); name++) {
        auto file = engine::Resources::Load<engine::TextAsset>("tables/" + TableFile::Name(TableDataName(name)));
        texts.push_back(file->text);
    }
    bench::Compare(
        "all tables", 1.5,
        [&] {
            for (size_t name = 0; name < texts.size(); name++) {
                // Only a text that has changed is parsed again.
                if (texts[name].ends_with(' ')) {
                    texts[name].pop_back();
                } else {
                    texts[name] += ' ';
                }
                bench::Use(TableFile::Parse(TableDataName(name), texts[name]));
            }
        },
        [&] {
            for (const std::string& text : texts) bench::Use(nlohmann::json::parse(text));
        });
}

const bench::Rows tables(Tables);

}  // namespace

#include "engine/desktop/Options.h"

#include <algorithm>
#include <cstdio>

#include "engine/assets/Record.h"

namespace engine {

bool ReadOptions(int count, char** words, std::initializer_list<Option> known)
{
    const Option* last = nullptr;
    for (std::string_view word : std::vector<std::string_view>(words + 1, words + count)) {
        bool isName = word.starts_with("--");
        if (isName) last = std::find_if(known.begin(), known.end(), [&](auto& one) { return one.name == word; });
        if (!last || last == known.end() || (!isName && !last->word->empty())) {
            std::fprintf(stderr, "There is no option \"%s\" here, only", std::string(word).c_str());
            for (const Option& one : known) std::fprintf(stderr, " %s", std::string(one.name).c_str());
            std::fputs("\n", stderr);
            return false;
        }
        last->word = isName ? "" : word;
    }
    for (const Option& one : known) {
        if (!one.word || !one.words || one.words->Find(*one.word)) continue;
        std::fprintf(stderr, "There is no %s \"%s\"\n", std::string(one.name).c_str(), one.word->c_str());
        return false;
    }
    return true;
}

}  // namespace engine

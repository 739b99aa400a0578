#include "game/analytics/SelfEvent.h"

#include "engine/assets/Record.h"

#define QUOTE(...) #__VA_ARGS__
#define QUOTE_ALL(...) QUOTE(__VA_ARGS__)

const std::string& NameOf(SelfEvent event)
{
    static const std::vector<std::string> names = [] {
        std::vector<std::string> names;
        for (std::string_view rest = QUOTE_ALL(SELF_EVENTS); !rest.empty();) {
            names.push_back(engine::EnumNames::TakeName(rest));
        }
        return names;
    }();
    return names.at(size_t(event));
}

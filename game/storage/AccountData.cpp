#include "game/storage/AccountData.h"

#include <network.pb.h>

#include "engine/core/Game.h"
#include "game/proto/Codec.h"

namespace {
engine::PerGame<AccountData> userAccount;
}  // namespace

AccountData& UserAccount() { return userAccount(); }

// The types of guests come before those of outside accounts.
bool AccountData::IsGuest() const { return type < GameProto::PLATFORM_TYPE_FACEBOOK; }

const engine::EnumNames& GameProto::EnumNamesOf(Platform_type)
{
    static const engine::EnumNames names([] {
        std::vector<std::pair<std::string, int64_t>> all;
        const auto* types = Platform_type_descriptor();
        for (int i = 0; i < types->value_count(); ++i) {
            int number = types->value(i)->number();
            all.emplace_back(Codec::ShortName(types, number), number);
        }
        return all;
    }());
    return names;
}

#include "engine/desktop/Device.h"

#include "engine/core/Game.h"

using namespace engine;

TEST(Device, OpensWebAddressesOnly)
{
    Game game;
    std::string opened;
    Device::SetServices({[&](const std::string& address) { opened += address + " "; }, {}, {}});
    for (const char* address : {"https://a.example/?b=c&d='e'", "HTTP://b.example"}) {
        EXPECT_TRUE(Device::OpenAddress(address)) << address;
    }
    for (const char* address :
         {"", "file:///etc/passwd", "javascript:1", "https://a b", "http://a\n", "-h", "httpx://a"}) {
        EXPECT_FALSE(Device::OpenAddress(address)) << address;
    }
    EXPECT_EQ(opened, "https://a.example/?b=c&d='e' HTTP://b.example ");
}

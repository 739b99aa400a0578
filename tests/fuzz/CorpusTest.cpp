#include <filesystem>
#include <fstream>

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size);

TEST(Receive, SurvivesAllInputsThatTheFuzzerFound)
{
    int files = 0;
    for (const auto& entry : std::filesystem::directory_iterator(SOURCE_FOLDER "/tests/fuzz/corpus")) {
        std::ifstream file(entry.path(), std::ios::binary);
        std::string bytes{std::istreambuf_iterator<char>(file), {}};
        LLVMFuzzerTestOneInput(reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size());
        files++;
    }
    EXPECT_GT(files, 0);
}

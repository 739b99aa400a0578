#include "engine/core/Dict.h"

using namespace engine;

namespace {

template <class V>
std::string Order(const Dict<char, V>& dict)
{
    std::string keys;
    for (const auto& [key, value] : dict) keys += key;
    return keys;
}

Dict<char, int> Filled(std::string_view keys, Dict<char, int>::Freed freed = Dict<char, int>::Freed::Refill)
{
    Dict<char, int> dict(freed);
    for (char key : keys) dict[key] = key;
    return dict;
}

}  // namespace

TEST(Dict, NewEntriesTakeThePlaceFreedLast)
{
    auto dict = Filled("abcde");
    dict.Remove('b');
    dict.Remove('d');
    dict['x'] = 1;
    EXPECT_EQ(Order(dict), "acxe");
    dict['y'] = 1;
    dict['z'] = 1;
    EXPECT_EQ(Order(dict), "aycxez");
}

TEST(Dict, KeepsTheOrderOfInsertionHoweverMuchComesAndGoes)
{
    using Numbers = Dict<int, int>;
    Numbers dict(Numbers::Freed::Keep);
    dict[-1] = 0;
    std::vector<int> walked;
    for (auto& [key, value] : dict) {
        // For each entry that the loop visits, a new one is added, up to a hundred in all. The loop has to visit each
        // of them once, in order.
        walked.push_back(key);
        if (key >= 0) dict.Remove(key);
        if (walked.size() < 100) dict[int(walked.size())] = 0;
    }
    ASSERT_EQ(walked.size(), 100u);
    for (int i = 1; i < 100; i++) EXPECT_EQ(walked[size_t(i)], i);
    EXPECT_EQ(dict.Size(), 1u);
}

TEST(Dict, EntriesCanBeRemovedDuringIterationAndDoNotMoveInMemory)
{
    auto dict = Filled("abcdef");
    int& f = dict.At('f');
    std::string walked;
    for (auto& [key, value] : dict) {
        walked += key;
        if (key == 'a') dict.Remove('b');
        if (key == 'c') dict.Remove('c');
    }
    EXPECT_EQ(walked, "acdef");
    for (char key = 'g'; key < 'z'; key++) dict[key] = 0;
    f = 7;
    EXPECT_EQ(dict['f'], 7);
    EXPECT_EQ(std::ranges::count_if(dict, [](auto& entry) { return entry.second == 7; }), 1);
}

TEST(Dict, CopiesAndMovesKeepTheOrder)
{
    auto dict = Filled("abc");
    dict.Remove('a');
    auto copy = dict;
    copy['x'] = 1;
    EXPECT_EQ(Order(copy), "bcx");
    dict = std::move(copy);
    EXPECT_EQ(Order(dict), "bcx");
    EXPECT_EQ(dict.Find('a'), nullptr);
    EXPECT_THROW(dict.At('a'), std::out_of_range);
}

TEST(Dict, ARemovedValueMayUseTheDictionaryInItsDestructor)
{
    struct UsesDict {
        Dict<char, std::unique_ptr<UsesDict>>* dict;
        std::string* seen;
        ~UsesDict() { *seen += Order(*dict); }
    };
    std::string seen;
    Dict<char, std::unique_ptr<UsesDict>> dict;
    for (char key : {'a', 'b', 'c'}) dict[key] = std::unique_ptr<UsesDict>(new UsesDict{&dict, &seen});
    dict.Remove('b');
    EXPECT_EQ(seen, "ac");
    dict.Clear();
    EXPECT_EQ(seen, "ac");
}

#pragma once
#include <algorithm>
#include <cstdint>
#include <memory>
#include <stdexcept>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

// A dictionary that keeps its entries in the order of insertion, except that a new entry fills the place that was freed
// last. Players and the server see this order. Entries do not move in memory, and it is safe to add and remove entries
// while iterating.
template <class K, class V>
class Dict {
    using Entry = std::pair<const K, V>;

public:
    // What happens to the slot of a removed entry. Refill: the next new entry takes it. Keep: nothing takes it, every
    // new entry goes to the end.
    enum class Freed { Refill, Keep };

    Dict() = default;
    explicit Dict(Freed freedPolicy) : freedPolicy(freedPolicy) {}
    Dict(std::initializer_list<Entry> entries)
    {
        for (const Entry& e : entries) (*this)[e.first] = e.second;
    }
    Dict(const Dict& other) : freedPolicy(other.freedPolicy)
    {
        for (const auto& [key, value] : other) Add(key, value);
    }
    Dict(Dict&&) noexcept = default;
    Dict& operator=(Dict other) noexcept
    {
        std::swap(slots, other.slots);
        std::swap(freeSlots, other.freeSlots);
        std::swap(index, other.index);
        std::swap(nextNumber, other.nextNumber);
        std::swap(freedPolicy, other.freedPolicy);
        return *this;
    }

    V& operator[](const K& key)
    {
        if (V* found = Find(key)) return *found;
        return Add(key, V());
    }

    V* Find(const K& key)
    {
        auto at = index.find(key);
        return at == index.end() ? nullptr : &at->second.entry->second;
    }
    const V* Find(const K& key) const { return const_cast<Dict*>(this)->Find(key); }

    V& At(const K& key)
    {
        if (V* found = Find(key)) return *found;
        throw std::out_of_range("no such key in the dictionary");
    }
    const V& At(const K& key) const { return const_cast<Dict*>(this)->At(key); }

    // Returns `otherwise` if the key is missing.
    V Get(const K& key, V otherwise = V()) const
    {
        const V* found = Find(key);
        return found ? *found : otherwise;
    }

    bool Contains(const K& key) const { return index.contains(key); }
    size_t Size() const { return index.size(); }
    bool Empty() const { return index.empty(); }

    bool Remove(const K& key)
    {
        auto at = index.find(key);
        if (at == index.end()) return false;
        uint64_t number = at->second.number;
        index.erase(at);
        if (freedPolicy == Freed::Refill) freeSlots.push_back(number);
        // The entry is destroyed last, because the destructor of its value may use this dictionary.
        auto removed = std::move(slots[IndexOf(number)].entry);
        return true;
    }

    void Clear()
    {
        index.clear();
        freeSlots.clear();
        nextNumber = 0;
        auto removed = std::exchange(slots, {});  // destroyed last, as in Remove
    }

    template <class Map>
    class Iterator {
    public:
        using value_type = Entry;
        using difference_type = std::ptrdiff_t;

        Iterator() = default;
        Iterator(Map* map, uint64_t number) : map(map), number(number) { Skip(); }
        std::conditional_t<std::is_const_v<Map>, const Entry, Entry>& operator*() const
        {
            return *map->slots[map->IndexOf(number)].entry;
        }
        auto* operator->() const { return &**this; }
        Iterator& operator++()
        {
            ++number;
            Skip();
            return *this;
        }
        Iterator operator++(int)
        {
            Iterator before = *this;
            ++*this;
            return before;
        }
        bool operator==(const Iterator& other) const { return number == other.number; }

    private:
        void Skip()
        {
            size_t at = map->IndexOf(number);
            while (at < map->slots.size() && !map->slots[at].entry) ++at;
            number = at < map->slots.size() ? map->slots[at].number : behindAll;
        }
        Map* map = nullptr;
        uint64_t number = behindAll;
    };
    auto begin() { return Iterator<Dict>(this, 0); }
    auto end() { return Iterator<Dict>(this, behindAll); }
    auto begin() const { return Iterator<const Dict>(this, 0); }
    auto end() const { return Iterator<const Dict>(this, behindAll); }

private:
    // Slots are sorted by number. With Freed::Keep, empty slots are deleted now and then; the others keep their
    // numbers, so that iterators stay valid.
    struct Slot {
        uint64_t number;
        std::unique_ptr<Entry> entry;
    };
    struct Found {
        Entry* entry;
        uint64_t number;
    };
    static constexpr uint64_t behindAll = UINT64_MAX;

    size_t IndexOf(uint64_t number) const
    {
        if (number < slots.size() && slots[number].number == number) return number;
        return size_t(std::ranges::lower_bound(slots, number, {}, &Slot::number) - slots.begin());
    }

    V& Add(const K& key, V value)
    {
        auto entry = std::make_unique<Entry>(key, std::move(value));
        V& added = entry->second;
        if (!freeSlots.empty()) {
            index.emplace(key, Found{entry.get(), freeSlots.back()});
            slots[IndexOf(freeSlots.back())].entry = std::move(entry);
            freeSlots.pop_back();
            return added;
        }
        if (freedPolicy == Freed::Keep && slots.size() > 2 * index.size() + 16) {
            std::erase_if(slots, [](const Slot& slot) { return !slot.entry; });
        }
        index.emplace(key, Found{entry.get(), nextNumber});
        slots.push_back({nextNumber++, std::move(entry)});
        return added;
    }

    std::vector<Slot> slots;
    std::vector<uint64_t> freeSlots;  // numbers of empty slots, the last one freed at the back
    std::unordered_map<K, Found> index;
    uint64_t nextNumber = 0;
    Freed freedPolicy = Freed::Refill;
};

}  // namespace engine

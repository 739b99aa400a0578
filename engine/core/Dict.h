#pragma once
#include <memory>
#include <optional>
#include <stdexcept>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

// A dictionary whose order is that of insertion; a new entry takes the place that was freed last. Players and the
// server see that order. Entries stay where they are in memory, and erasing while walking is safe.
template <class K, class V>
class Dict {
    using Entry = std::pair<const K, V>;

public:
    // Keep: every new entry goes to the end.
    enum class Freed { Refill, Keep };

    Dict() = default;
    explicit Dict(Freed freed) : freed(freed) {}
    Dict(std::initializer_list<Entry> entries)
    {
        for (const Entry& e : entries) (*this)[e.first] = e.second;
    }
    Dict(const Dict& other) : freed(other.freed)
    {
        for (const auto& [key, value] : other) Put(key, value);
    }
    Dict(Dict&&) noexcept = default;
    Dict& operator=(Dict other) noexcept
    {
        std::swap(places, other.places);
        std::swap(holes, other.holes);
        std::swap(index, other.index);
        std::swap(freed, other.freed);
        return *this;
    }

    V& operator[](const K& key)
    {
        if (V* found = Find(key)) return *found;
        return Put(key, V());
    }

    V* Find(const K& key)
    {
        auto at = index.find(key);
        return at == index.end() ? nullptr : &places[at->second]->second;
    }
    const V* Find(const K& key) const { return const_cast<Dict*>(this)->Find(key); }

    V& At(const K& key)
    {
        if (V* found = Find(key)) return *found;
        throw std::out_of_range("no such key in the dictionary");
    }
    const V& At(const K& key) const { return const_cast<Dict*>(this)->At(key); }

    // The value, or the given one where the key is missing.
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
        size_t place = at->second;
        index.erase(at);
        auto leaving = std::move(places[place]);
        if (freed == Freed::Refill) holes.push_back(place);
        return true;
    }

    void Clear()
    {
        for (auto& place : places) place.reset();
        places.clear();
        holes.clear();
        index.clear();
    }

    template <class Map>
    class Walk {
    public:
        Walk(Map* map, size_t at) : map(map), at(at) { Skip(); }
        auto& operator*() const { return *map->places[at]; }
        auto* operator->() const { return map->places[at].get(); }
        Walk& operator++()
        {
            ++at;
            Skip();
            return *this;
        }
        // Every walk that has left the dictionary behind is at its end, also when entries went away meanwhile.
        bool operator==(const Walk& other) const
        {
            return at == other.at || (at >= map->places.size() && other.at >= map->places.size());
        }

    private:
        void Skip()
        {
            while (at < map->places.size() && !map->places[at]) ++at;
        }
        Map* map;
        size_t at;
    };
    auto begin() { return Walk<Dict>(this, 0); }
    auto end() { return Walk<Dict>(this, SIZE_MAX); }
    auto begin() const { return Walk<const Dict>(this, 0); }
    auto end() const { return Walk<const Dict>(this, SIZE_MAX); }

private:
    V& Put(const K& key, V value)
    {
        auto entry = std::make_unique<Entry>(key, std::move(value));
        V& stays = entry->second;
        size_t place = places.size();
        if (holes.empty()) {
            places.push_back(std::move(entry));
        } else {
            place = holes.back();
            holes.pop_back();
            places[place] = std::move(entry);
        }
        index.emplace(key, place);
        return stays;
    }

    std::vector<std::unique_ptr<Entry>> places;
    std::vector<size_t> holes;
    std::unordered_map<K, size_t> index;
    Freed freed = Freed::Refill;
};

}  // namespace engine

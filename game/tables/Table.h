#pragma once
#include <cstdint>
#include <unordered_map>
#include <vector>

class AnyTable {
public:
    virtual ~AnyTable() = default;
    virtual bool IsEmpty() const = 0;
};

// The rows of one table in their order, and by their ids. Rows live as long as the process, because map objects, panels
// and offers keep pointers to them even when the table is replaced.
template <class Row>
class Table : public AnyTable {
public:
    bool IsEmpty() const override { return rows.empty(); }
    const std::vector<const Row*>& All() const { return rows; }
    const Row* Find(int32_t id) const
    {
        auto place = places.find(id);
        return place == places.end() ? nullptr : rows[place->second];
    }

    void Add(const Row* row) { rows.push_back(row); }  // for rows without an id
    // False when an earlier row has this id; Find then still returns the earlier one.
    bool Add(int32_t id, const Row* row)
    {
        rows.push_back(row);
        return places.emplace(id, rows.size() - 1).second;
    }
    void Replace(int32_t id, const Row* row)
    {
        auto place = places.find(id);
        if (place == places.end()) {
            Add(id, row);
        } else {
            rows[place->second] = row;
        }
    }

private:
    std::vector<const Row*> rows;
    std::unordered_map<int32_t, size_t> places;
};

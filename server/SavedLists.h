#pragma once
#include <algorithm>
#include <cstdint>

// Shortcuts for the lists of the saved game, whose entries mostly go by an id.

template <class List, class F>
void RemoveIf(List& list, F unwanted)
{
    list.erase(std::remove_if(list.begin(), list.end(), unwanted), list.end());
}

// Finds the entry with the id, or adds one.
template <class List>
auto& EntryOf(List& list, uint32_t id)
{
    for (auto& entry : list) {
        if (entry.id() == id) return entry;
    }
    auto& added = *list.Add();
    added.set_id(id);
    return added;
}

#pragma once
#include <string>

// The templates of map objects, named by their ids. Most have no file: they follow from the object's row and its
// sprite.
class MapTemplates {
public:
    static bool Exists(const std::string& name);  // false too for ids that no row has
};

#pragma once
#include <string>

// The templates of map objects, which are named by the objects' ids. Most have no file: they are made here from the
// object's table row and its sprite.
class MapTemplates {
public:
    static bool Exists(const std::string& name);  // makes the template if need be; false for an id without a row
};

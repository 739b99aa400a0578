#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "game/tables/TableDataMgr.h"

// How tables stand in files: a JSON list with one row a line, where what a row leaves out has its default.
class TableFile {
public:
    static const std::string& Name(TableDataName name);  // "ShopDataTable"

    // Null when the text is no JSON. What else is wrong with it is logged and left out. As long as a table's text
    // stays the same, so do the table and its rows, for the whole process.
    static std::shared_ptr<const AnyTable> Parse(TableDataName name, std::string_view json);
};

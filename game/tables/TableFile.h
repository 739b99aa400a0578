#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "game/tables/TableDataMgr.h"

// Reads the files of tables: JSON lists with one row a line. A field that a row leaves out has its default value.
class TableFile {
public:
    static const std::string& Name(TableDataName name);  // "ShopDataTable"

    // Null when the text is not JSON. Unknown columns and wrong values are logged and left out. If the text is the same
    // as last time, the same table with the same rows is returned.
    static std::shared_ptr<const AnyTable> Parse(TableDataName name, std::string_view json);
};

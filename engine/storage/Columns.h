#pragma once

#include "engine/data/RecordClass.h"

struct sqlite3_stmt;

namespace engine::detail {

// Binds simple members as their own type, so that other tools can read them, and lists, maps and records as
// JSON texts. `index` is the number of the SQL parameter, from 1.
void Bind(sqlite3_stmt* statement, int index, const ValueType& type, const void* member);

// Leaves the member as it is where the column is null. Throws a JsonError where it holds nothing that the
// member can take.
void ReadColumn(sqlite3_stmt* statement, int index, const RecordClass::Column& column, void* record);

} // namespace engine::detail

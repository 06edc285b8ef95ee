/*
 * Matches the notes of a record's columns with the types of its members by position, and completes
 * the record's columns and key from them.
 */
#include "engine/data/RecordClass.h"

#include <stdexcept>

namespace engine::detail {

void Name(RecordClass& record, const std::vector<ColumnNote>& notes, const std::vector<TypeTag>& members)
{
    for (std::size_t i = 0; i < members.size(); ++i) {
        // The sizes are compared before notes[i] is read, so a list of notes that is too short
        // throws and isn't read past its end.
        if (notes.size() != members.size() || notes[i].Type != members[i])
            throw std::logic_error(
                "Not every member of the record " + std::string(record.Name) +
                " has a column of its type. That of an optional needs the default std::nullopt or nullptr.");
        record.Columns[i].Name = notes[i].Name;
        record.Columns[i].IsLeftOut = notes[i].IsLeftOut;
        if (notes[i].IsKey)
            record.Key = i;
    }
}

} // namespace engine::detail

#include "engine/scene/Handle.h"

#include <vector>

namespace engine {

namespace {

struct Entry {
    const Referable* Object = nullptr;
    std::uint32_t Generation = 1;
};

struct Table {
    // Entry 0 is unused, so that place 0 can mean none.
    std::vector<Entry> Entries = std::vector<Entry>(1);
    std::vector<std::uint32_t> Free;
};

// Never destroyed: static handles may be read after it would.
Table& Places()
{
    static auto& table = *new Table;
    return table;
}

} // namespace

Referable::~Referable()
{
    Forget();
}

void Referable::Forget()
{
    if (_place == 0)
        return;
    Entry& entry = Places().Entries[_place];
    entry.Object = nullptr;
    ++entry.Generation;
    Places().Free.push_back(_place);
    _place = 0;
}

Referable::Ticket Referable::GetTicket() const
{
    Table& table = Places();
    if (_place == 0) {
        if (table.Free.empty()) {
            _place = static_cast<std::uint32_t>(table.Entries.size());
            table.Entries.emplace_back();
        } else {
            _place = table.Free.back();
            table.Free.pop_back();
        }
        table.Entries[_place].Object = this;
    }
    return {_place, table.Entries[_place].Generation};
}

const Referable* Referable::Find(Ticket ticket)
{
    const Entry& entry = Places().Entries[ticket.Place];
    return entry.Generation == ticket.Generation ? entry.Object : nullptr;
}

} // namespace engine

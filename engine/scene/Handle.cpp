/*
 * Keeps a process-wide table by which a Handle can tell whether its object still exists. An object
 * takes a place in it with its first ticket. Forget() raises the generation of that place and
 * frees it for reuse, so older tickets stop matching.
 */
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
Table& Slots()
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
    if (_slot == 0)
        return;
    Entry& entry = Slots().Entries[_slot];
    entry.Object = nullptr;
    ++entry.Generation;
    Slots().Free.push_back(_slot);
    _slot = 0;
}

Referable::Ticket Referable::GetTicket() const
{
    Table& table = Slots();
    if (_slot == 0) {
        if (table.Free.empty()) {
            _slot = static_cast<std::uint32_t>(table.Entries.size());
            table.Entries.emplace_back();
        } else {
            _slot = table.Free.back();
            table.Free.pop_back();
        }
        table.Entries[_slot].Object = this;
    }
    return {_slot, table.Entries[_slot].Generation};
}

const Referable* Referable::Find(Ticket ticket)
{
    const Entry& entry = Slots().Entries[ticket.Slot];
    // A ticket {5, 1} fails here once place 5 is at generation 2, even if a new object has taken
    // that place.
    return entry.Generation == ticket.Generation ? entry.Object : nullptr;
}

} // namespace engine

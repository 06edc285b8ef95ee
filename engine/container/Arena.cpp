/*
 * Hands out memory for a container's objects and records which container its pages belong to. A
 * request takes a block from the free list of its size or else cuts one from the current chunk;
 * AddChunk() gets memory from the system and enters its pages in one table that all arenas share.
 * OwnerOf() divides an address down to its page and looks that up. Chunks go back to the system
 * when the arena is destroyed, after their pages have left the table.
 */
#include "engine/container/Arena.h"

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <new>

#if defined(__has_feature)
#if __has_feature(address_sanitizer)
#include <sanitizer/asan_interface.h>
#endif
#endif
#ifndef ASAN_POISON_MEMORY_REGION
#define ASAN_POISON_MEMORY_REGION(address, size) (void(address), void(size))
#define ASAN_UNPOISON_MEMORY_REGION(address, size) (void(address), void(size))
#endif

namespace engine {

namespace {

constexpr std::size_t chunkSize = 64 * 1024;
constexpr std::size_t unit = alignof(std::max_align_t);

// Which container owns a page of the size of a chunk: a hash table with open addressing. It is asked each
// time a task starts, so it has to answer in a few nanoseconds.
class PageTable {
public:
    // The search ends at an empty entry, and Add() keeps at least half of them empty. Page 0 marks
    // such an entry, so it can't be stored.
    Container* Find(std::uintptr_t page) const
    {
        for (std::size_t i = Slot(page); _entries[i].page != 0; i = (i + 1) & Mask())
            if (_entries[i].page == page)
                return _entries[i].owner;
        return nullptr;
    }

    void Add(std::uintptr_t page, Container* owner)
    {
        // With 256 entries the 129th page doubles the table, as (128 + 1) * 2 is 258. Doubling
        // keeps the size a power of two, which Mask() needs.
        if ((_count + 1) * 2 > _entries.size())
            Rebuild(_entries.size() * 2);
        Insert({page, owner});
    }

    void Remove(std::uintptr_t page)
    {
        std::size_t i = Slot(page);
        // The page has to be in the table, because this loop has no other end.
        while (_entries[i].page != page)
            i = (i + 1) & Mask();
        _entries[i] = {};
        --_count;
        // Reinsert the entries that follow, since Find() stops at an empty one.
        for (i = (i + 1) & Mask(); _entries[i].page != 0; i = (i + 1) & Mask()) {
            const Entry moved = _entries[i];
            _entries[i] = {};
            --_count;
            Insert(moved);
        }
    }

private:
    struct Entry {
        std::uintptr_t page = 0;
        Container* owner = nullptr;
    };

    std::size_t Mask() const { return _entries.size() - 1; }
    std::size_t Slot(std::uintptr_t page) const { return (page * 0x9E3779B97F4A7C15ull >> 32) & Mask(); }

    void Insert(const Entry& entry)
    {
        std::size_t i = Slot(entry.page);
        while (_entries[i].page != 0)
            i = (i + 1) & Mask();
        _entries[i] = entry;
        ++_count;
    }

    void Rebuild(std::size_t size)
    {
        std::vector<Entry> old(size);
        old.swap(_entries);
        _count = 0;
        for (const Entry& entry : old)
            if (entry.page != 0)
                Insert(entry);
    }

    std::vector<Entry> _entries = std::vector<Entry>(256);
    std::size_t _count = 0;
};

// Never destroyed: static containers may end after it would.
PageTable& Pages()
{
    static auto& pages = *new PageTable;
    return pages;
}

std::uintptr_t PageOf(const void* address)
{
    return reinterpret_cast<std::uintptr_t>(address) / chunkSize;
}

std::size_t RoundUp(std::size_t size, std::size_t step)
{
    return (size + step - 1) / step * step;
}

} // namespace

Arena::~Arena()
{
    for (void* chunk : _chunks) {
        for (std::uintptr_t page = PageOf(chunk); Pages().Find(page) == &_owner; ++page)
            Pages().Remove(page);
        ASAN_UNPOISON_MEMORY_REGION(chunk, chunkSize);
        std::free(chunk);
    }
}

void* Arena::Allocate(std::size_t size)
{
    // With a unit of 16 bytes, a size of 40 is rounded up to 48 and uses list 3. Size 0 counts as
    // 1.
    const std::size_t units = RoundUp(std::max<std::size_t>(size, 1), unit) / unit;
    if (units < _free.size() && _free[units] != nullptr) {
        FreeBlock* block = _free[units];
        ASAN_UNPOISON_MEMORY_REGION(block, units * unit);
        _free[units] = block->next;
        return block;
    }
    return TakeNew(units * unit);
}

// The size has to be the one given to Allocate(), since it alone picks the list. The link is
// written into the block before the block is poisoned.
void Arena::Free(void* block, std::size_t size)
{
    const std::size_t units = RoundUp(std::max<std::size_t>(size, 1), unit) / unit;
    if (units >= _free.size())
        _free.resize(units + 1);
    auto* freed = static_cast<FreeBlock*>(block);
    freed->next = _free[units];
    _free[units] = freed;
    ASAN_POISON_MEMORY_REGION(block, units * unit);
}

Container* Arena::OwnerOf(const void* address)
{
    return Pages().Find(PageOf(address));
}

void* Arena::TakeNew(std::size_t size)
{
    // A block above 16 KiB gets a chunk of its own, so the current one stays in use.
    if (size > chunkSize / 4)
        return AddChunk(size);

    if (_next == nullptr || static_cast<std::size_t>(_end - _next) < size) {
        _next = static_cast<std::byte*>(AddChunk(chunkSize));
        _end = _next + chunkSize;
    }
    void* block = _next;
    _next += size;
    return block;
}

void* Arena::AddChunk(std::size_t size)
{
    size = RoundUp(size, chunkSize);
    // The size has to be a multiple of the alignment: 100000 bytes become 131072, which is two
    // pages. The alignment also keeps two chunks from sharing a page.
    void* chunk = std::aligned_alloc(chunkSize, size);
    if (chunk == nullptr)
        throw std::bad_alloc();
    for (std::size_t offset = 0; offset < size; offset += chunkSize)
        Pages().Add(PageOf(static_cast<std::byte*>(chunk) + offset), &_owner);
    _chunks.push_back(chunk);
    return chunk;
}

} // namespace engine

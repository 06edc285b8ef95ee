#pragma once

#include <cstddef>
#include <vector>

namespace engine {

class Container;

// The memory in which a container makes its objects. Any address inside tells its container, which is how a
// task finds out whose object started it. Freed blocks are used again for the next object of their size.
class Arena {
public:
    explicit Arena(Container& owner) : _owner(owner) {}
    ~Arena();

    Arena(const Arena&) = delete;
    Arena& operator=(const Arena&) = delete;

    void* Allocate(std::size_t size);
    void Free(void* block, std::size_t size);

    // The container in whose arena the address lies, or null.
    static Container* OwnerOf(const void* address);

private:
    struct FreeBlock {
        FreeBlock* next;
    };

    void* TakeNew(std::size_t size);
    void* AddChunk(std::size_t size);

    Container& _owner;
    std::vector<FreeBlock*> _free;
    std::vector<void*> _chunks;
    std::byte* _next = nullptr;
    std::byte* _end = nullptr;
};

} // namespace engine

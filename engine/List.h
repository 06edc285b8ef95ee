#pragma once

namespace engine {

// A node of an intrusive circular list: it joins and leaves without allocation or search, and leaves when it
// is destroyed.
class Link {
public:
    Link() = default;
    Link(const Link&) = delete;
    Link& operator=(const Link&) = delete;
    ~Link() { Leave(); }

    bool IsAlone() const { return _next == this; }
    Link* Next() const { return _next; }

    void Leave()
    {
        _previous->_next = _next;
        _next->_previous = _previous;
        _previous = _next = this;
    }

    // Leaves its present list first.
    void JoinBefore(Link& other)
    {
        Leave();
        _previous = other._previous;
        _next = &other;
        _previous->_next = this;
        other._previous = this;
    }

private:
    Link* _previous = this;
    Link* _next = this;
};

// A list of objects that derive from Link. To be in several lists at once, T has a base for each of them:
//     struct TickLink : Link {};
//     class Component : public TickLink, public StartLink {...};
//     List<Component, TickLink> ticking;
template <class T, class Base = Link> class List {
public:
    bool IsEmpty() const { return _end.IsAlone(); }
    T& First() const { return Member(_end.Next()); }
    void Add(T& member) { static_cast<Base&>(member).JoinBefore(_end); }

    // Visits the members that are there now. A visit may remove any member, and add others, which this call
    // doesn't visit. A visit may not call ForEach of the same list.
    template <class Visit> void ForEach(Visit visit)
    {
        Link stop;
        stop.JoinBefore(_end);
        Link here;
        for (Link* link = _end.Next(); link != &stop; link = here.Next()) {
            here.JoinBefore(*link->Next());
            visit(Member(link));
        }
    }

private:
    static T& Member(Link* link) { return static_cast<T&>(static_cast<Base&>(*link)); }

    mutable Link _end;
};

} // namespace engine

#pragma once

#include "engine/assets/BundleStore.h"
#include "engine/scene/Object.h"
#include "engine/scene/Template.h"
#include "engine/scene/Transform.h"

#include <map>
#include <string_view>
#include <vector>

namespace game {

using namespace engine;

// Keeps copies of templates for repeated use, so that none has to be made while the player watches. Free
// copies are inactive children of `home`. The one that has been free longest is taken first.
template <class T> class TemplatePool {
public:
    TemplatePool(Container& container, BundleStore& bundles, Transform& home)
        : _container(container), _bundles(bundles), _home(home)
    {
    }

    void Populate(std::string_view name, int count) { Populate(Find(name), count); }

    // The copy is inactive. Throws if there is no such template.
    T& Take(std::string_view name)
    {
        Kind& kind = Find(name);
        if (kind.Free.empty())
            Populate(kind, growthCount);
        T& taken = *kind.Free.front();
        kind.Free.erase(kind.Free.begin());
        _inUse.push_back(&taken);
        return taken;
    }

    // False if the copy is in the pool already.
    bool GiveBack(T& copy)
    {
        if (std::erase(_inUse, &copy) == 0)
            return false;
        copy.object().SetActive(false);
        copy.transform().SetParent(&_home, Placement::KeepLocal);
        Find(copy.object().Name()).Free.push_back(&copy);
        return true;
    }

    // Copies have to call this when they are destroyed.
    void Forget(T& copy)
    {
        std::erase(_inUse, &copy);
        std::erase(Find(copy.object().Name()).Free, &copy);
    }

    // In the order in which they were taken.
    const std::vector<T*>& InUse() const { return _inUse; }

private:
    static constexpr int growthCount = 5;

    struct Kind {
        const Template* Source;
        std::vector<T*> Free;
    };

    Kind& Find(std::string_view name)
    {
        if (const auto found = _kinds.find(name); found != _kinds.end())
            return found->second;
        const auto* const source = _bundles.Find<Template>(name);
        if (source == nullptr)
            throw std::logic_error("There is no template '" + std::string(name) + "'.");
        return _kinds.emplace(name, Kind{.Source = source}).first->second;
    }

    void Populate(Kind& kind, int count)
    {
        for (int i = 0; i < count; ++i) {
            T& copy = kind.Source->template Make<T>(_container, &_home);
            copy.object().SetActive(false);
            kind.Free.push_back(&copy);
        }
    }

    Container& _container;
    BundleStore& _bundles;
    Transform& _home;

    std::map<std::string, Kind, std::less<>> _kinds;
    std::vector<T*> _inUse;
};

} // namespace game

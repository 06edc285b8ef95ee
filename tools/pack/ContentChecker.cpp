/*
 * Checks finished bundles for references that lead nowhere. The constructor gathers the keys and
 * terms of all bundles, so a reference may lead from one bundle to another. Check() then goes
 * through each template twice, first through its stored fields and then through a live copy whose
 * components check themselves, and finally runs the registered checks. Those checks and components
 * get the checker itself as their ContentCheck and ask it what exists.
 */
#include "tools/pack/ContentChecker.h"

#include "engine/assets/ContentCheck.h"
#include "engine/scene/Transform.h"
#include "engine/text/Localization.h"
#include "tools/pack/AnimationCheck.h"

#include <set>

namespace tools {

using namespace engine;

namespace {

class ContentChecker final : public ContentCheck {
public:
    ContentChecker(BundleStore& store, const std::vector<std::string>& bundles, Audience audience,
                   Problems& problems)
        : _store(store), _problems(problems)
    {
        IsForDevelopers = audience == Audience::Developers;
        for (const std::string& bundle : bundles) {
            for (std::string& key : store.Keys(bundle))
                _keys.insert(std::move(key));
            // A term counts as known if a table of any of the bundles has it.
            for (const TextTable* const table : store.FindAll<TextTable>(bundle))
                for (const auto& [term, texts] : table->Terms)
                    _terms.insert(term);
        }
    }

    void Check()
    {
        // Most kinds of assets are no templates; for their keys Find() gives null.
        for (const std::string& key : _keys)
            if (const auto* const found = _store.Find<Template>(key))
                Check(*found);
        for (const Registration& check : All()) {
            // `Where` names the place under examination, so set it anew before each check.
            Where = check.Name;
            check.Check(*this);
        }
    }

private:
    void Check(const Template& content)
    {
        CheckAnimations(content, _problems);
        // A node owns the parts from FirstPart up to, but not including, EndOfParts.
        for (std::size_t node = 0; node < content.Nodes().size(); ++node)
            for (std::size_t i = content.Nodes()[node].FirstPart; i < content.Nodes()[node].EndOfParts; ++i) {
                const Template::Part& part = content.Parts()[i];
                Where = PlaceOf(content, static_cast<int>(node)) + "." + std::string(part.Type->Name());
                CheckKeys(part.Type->Fields(), part.Fields);
            }
        content.Inspect([this](Object& copy) { Check(copy, copy.Name()); });
    }

    // Walks down the tree and extends the path on the way: a child "title" of "panel" is checked
    // as "panel/title", followed by a dot and the component's class.
    void Check(Object& object, const std::string& path)
    {
        for (Component* const component : object.Components()) {
            Where = path + "." + std::string(component->Class().Name());
            component->CheckContent(*this);
        }
        for (Transform* const child : object.transform().Children())
            Check(child->object(), path + "/" + child->object().Name());
    }

    // Checks keys in KeyOf fields.
    void CheckKeys(const std::vector<FieldNeed>& needs, const std::vector<FieldValue>& values)
    {
        // Fields and values belong together by position, so there must be a need for each value.
        for (std::size_t i = 0; i < values.size(); ++i)
            CheckKeys(needs[i], values[i]);
    }
    // Lists and records are taken apart until single values remain. For a list, a copy of the need
    // without IsList describes each element, which may itself be a record. A text whose type isn't
    // std::string is a key of that type; an empty one refers to nothing and passes.
    void CheckKeys(const FieldNeed& need, const FieldValue& value)
    {
        if (need.IsList) {
            FieldNeed element = need;
            element.IsList = false;
            for (const FieldValue& part : value.Parts)
                CheckKeys(element, part);
        } else if (need.Kind == FieldKind::Record) {
            CheckKeys(need.Members, value.Parts);
        } else if (need.Kind == FieldKind::Text && need.Type != TagOf<std::string>() && !value.Text.empty()) {
            Expect(need.Type, need.TypeName, value.Text);
        }
    }

    void Add(const std::string& problem) override { _problems.Add(problem); }
    void* FindAsset(TypeTag type, std::string_view key) override { return _store.FindAsset(type, key); }
    // Considers only the keys of the checked bundles, in sorted order.
    std::vector<std::string> KeysOf(TypeTag type) override
    {
        std::vector<std::string> keys;
        for (const std::string& key : _keys)
            if (_store.FindAsset(type, key) != nullptr)
                keys.push_back(key);
        return keys;
    }
    // Terms are looked up in the gathered set and ordinary assets in the store. For a component
    // type the key has to name a template in which some node has such a component.
    bool Has(TypeTag type, std::string_view key) override
    {
        if (type == TagOf<Term>())
            return _terms.contains(key);
        if (!ComponentClass::IsReferredTo(type))
            return _store.FindAsset(type, key) != nullptr;
        const auto* const found = _store.Find<Template>(key);
        return found != nullptr && std::ranges::any_of(found->Parts(), [type](const Template::Part& part) {
                   return part.Type->Is(type);
               });
    }

    BundleStore& _store;
    Problems& _problems;
    std::set<std::string> _keys;
    // std::less<> allows a search by string_view without building a string.
    std::set<std::string, std::less<>> _terms;
};

} // namespace

void CheckContent(BundleStore& store, const std::vector<std::string>& bundles, Audience audience,
                  Problems& problems)
{
    ContentChecker(store, bundles, audience, problems).Check();
}

} // namespace tools

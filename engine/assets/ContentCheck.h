#pragma once

#include "engine/assets/AssetType.h"
#include "engine/container/TypeTag.h"

#include <fmt/format.h>

namespace engine {

// Rules that content has to keep because the game would fail or hang without. They stand beside the code that
// relies on them, and the packer refuses content that breaks them. There are two kinds.
//
// A component checks each template that it is part of:
//
//     void Popsicle::CheckContent(ContentCheck& check)
//     {
//         Item::CheckContent(check);
//         if (_doors.size() != 4)
//             check.Refuse("it needs a door on each side, not {}", _doors.size());
//     }
//
// A function checks whatever else there is:
//
//     void CheckPrices(ContentCheck& check)
//     {
//         const auto* prices = check.Find<TextAsset>("prices");
//         ...
//     }
//     REGISTER_CHECK(CheckPrices);
//
// Much needs no check: unknown fields, missing parts and assets are refused anyway, KeyOf and AwaitedEvent
// (engine/scene/Field.h) say the rest of what a field means, and a class of assets throws what is wrong with
// a file.
class ContentCheck {
public:
    // Reports a problem to the authors of the content, with `Where` in front of it.
    template <class... Values> void Refuse(fmt::format_string<Values...> problem, Values&&... values)
    {
        Add(Where + ": " + fmt::format(problem, std::forward<Values>(values)...));
    }
    // What stands in front of each problem: the place in the template, or the name of the function that
    // checks. A function that checks several files or entries sets it for each of them.
    std::string Where;
    // Whether the content is for developers, who may leave something for later.
    bool IsForDevelopers = false;

    // An asset of any bundle, or null.
    template <class T> T* Find(std::string_view key) { return static_cast<T*>(FindAsset(TagOf<T>(), key)); }
    // The keys of all assets of that type, in alphabetical order.
    template <class T> std::vector<std::string> Keys() { return KeysOf(TagOf<T>()); }

    // Whether a KeyOf<T> with this key finds something: Has<Sound>("sfx_pop"). If T is a component, the key
    // is that of a template with such a component.
    template <class T> bool Has(std::string_view key) { return Has(TagOf<T>(), key); }
    // Refuses a key for which Has<T>() is false.
    template <class T> void Expect(std::string_view key) { Expect(TagOf<T>(), NameOf<T>(), key); }

    using Function = void (*)(ContentCheck& check);
    struct Registration {
        std::string_view Name;
        Function Check;
    };
    static bool Register(std::string_view name, Function check);
    static const std::vector<Registration>& All();

protected:
    ~ContentCheck() = default;

    void Expect(TypeTag type, std::string_view typeName, std::string_view key)
    {
        if (!Has(type, key))
            Refuse("there is no {} '{}'", typeName, key);
    }

    virtual void Add(const std::string& problem) = 0;
    virtual void* FindAsset(TypeTag type, std::string_view key) = 0;
    virtual std::vector<std::string> KeysOf(TypeTag type) = 0;
    virtual bool Has(TypeTag type, std::string_view key) = 0;
};

#define REGISTER_CHECK(Function)                                                                             \
    [[maybe_unused]] static const bool registered##Function =                                                \
        ::engine::ContentCheck::Register(#Function, &Function)

} // namespace engine

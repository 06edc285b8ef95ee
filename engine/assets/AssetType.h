#pragma once

#include "engine/scene/Template.h"

#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

// Whether the name has only letters, digits and underscores. Assets and bundles need such names, since they
// become parts of file paths.
bool IsAssetName(std::string_view name);

// A file of a bundle, as the classes of assets get it.
struct AssetFile {
    // The name in code and templates: the file's name without its ending.
    std::string Key;
    std::string Content;
};

// Which files of a bundle become objects of which class. The source of the class says so:
//     REGISTER_ASSET(Sound, ".wav", ".ogg");
// The class has one of these constructors, which throw what is wrong with the file:
//     Sound(AssetFile file);                     runs while the bundle is loaded, away from the main thread
//     Clip(AssetFile file, AssetSource& assets); runs on the main thread when the asset is first asked for
class AssetType {
public:
    using Asset = std::shared_ptr<void>;
    using MakeAhead = Asset (*)(AssetFile file);
    using MakeOnDemand = Asset (*)(AssetFile file, AssetSource& assets);

    template <class T> static const AssetType& Register(std::initializer_list<std::string_view> endings)
    {
        if constexpr (std::is_constructible_v<T, AssetFile, AssetSource&>)
            return Register<T>(endings, [](AssetFile file, AssetSource& assets) -> Asset {
                return std::make_shared<T>(std::move(file), assets);
            });
        else
            return Add(
                {.Tag = TagOf<T>(),
                 .Name = NameOf<T>(),
                 .Endings = endings,
                 .Ahead = [](AssetFile file) -> Asset { return std::make_shared<T>(std::move(file)); }});
    }
    template <class T>
    static const AssetType& Register(std::initializer_list<std::string_view> endings, MakeOnDemand make)
    {
        return Add({.Tag = TagOf<T>(), .Name = NameOf<T>(), .Endings = endings, .OnDemand = make});
    }

    // The longest matching ending counts: "jump.clip.json" is no template. Null if none matches.
    static const AssetType* OfFile(std::string_view fileName);
    // The file's name without the ending of its type.
    std::string_view KeyOf(std::string_view fileName) const;

    TypeTag Tag;
    std::string_view Name;
    std::vector<std::string_view> Endings;
    // Exactly one of the two is set.
    MakeAhead Ahead = nullptr;
    MakeOnDemand OnDemand = nullptr;

private:
    static const AssetType& Add(AssetType type);
};

#define REGISTER_ASSET(Type, ...)                                                                            \
    [[maybe_unused]] static const ::engine::AssetType& registeredAsset##Type =                               \
        ::engine::AssetType::Register<Type>({__VA_ARGS__})

} // namespace engine

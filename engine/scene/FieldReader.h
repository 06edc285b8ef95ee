#pragma once

#include "engine/scene/FieldType.h"

#include <nlohmann/json_fwd.hpp>

namespace engine {

class AssetSource;

// Reads values as templates and clips write them. Throws an error that names the place if a value is wrong.
class FieldReader {
public:
    using Json = nlohmann::ordered_json;

    explicit FieldReader(AssetSource& assets) : _assets(assets) {}

    // Reads all kinds except Record, Method and Event. A reference has to be the key of an asset.
    FieldValue Read(const Json& json, const FieldNeed& need, const std::string& where) const;
    void* FindAsset(const std::string& key, const FieldNeed& need, const std::string& where) const;

    static std::string ReadText(const Json& json, const std::string& where);
    static float ReadNumber(const Json& json, const std::string& where);
    [[noreturn]] static void Fail(const std::string& where, const std::string& what);
    // Unless isRight, throws that the value has to be `what`, like "a number".
    static void Expect(bool isRight, const std::string& where, const std::string& what);

private:
    AssetSource& _assets;
};

} // namespace engine

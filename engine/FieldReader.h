#pragma once

#include "engine/Field.h"

#include <nlohmann/json_fwd.hpp>

namespace engine {

class AssetSource;

// Reads values as templates and clips write them. What is wrong is thrown, with its place.
class FieldReader {
public:
    using Json = nlohmann::ordered_json;

    explicit FieldReader(AssetSource& assets) : _assets(assets) {}

    // All kinds but those that refer to other parts of a template. An asset is given by its key.
    FieldValue Read(const Json& json, const FieldNeed& need, const std::string& place) const;
    void* FindAsset(const std::string& key, const FieldNeed& need, const std::string& place) const;

    static std::string ReadText(const Json& json, const std::string& place);
    static float ReadNumber(const Json& json, const std::string& place);
    [[noreturn]] static void Fail(const std::string& place, const std::string& what);
    // "It has to be a number."
    static void Expect(bool isRight, const std::string& place, const std::string& what);

private:
    AssetSource& _assets;
};

} // namespace engine

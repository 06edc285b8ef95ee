#pragma once

#include "engine/Forward.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/data/Record.h"
#include "engine/tasks/Task.h"

#include <map>
#include <variant>

namespace game {

class DateProvider;
class UserPrefs;
struct BuildData;

// Values that are set for all players without a new version of the game:
//     if (_buildData.MaxLevelInBuild < _remoteConfig.GetInt("max_level"))    // there is an update
// The values are fetched every other day. In between and offline the last ones apply.
class RemoteConfig : public Initializable {
public:
    void Initialize() override;

    // Returns `otherwise` if this build has no such value or it has another type. GetInt() cuts off
    // fractions: 2.9 becomes 2.
    int GetInt(std::string_view key, int otherwise = 0) const;
    float GetFloat(std::string_view key, float otherwise = 0) const { return Get<float>(key, otherwise); }
    std::string GetString(std::string_view key, std::string otherwise = {}) const
    {
        return Get<std::string>(key, std::move(otherwise));
    }
    JsonText GetJson(std::string_view key, JsonText otherwise = {}) const
    {
        return Get<JsonText>(key, std::move(otherwise));
    }

    void ForcedFetch() { Launch(Fetch()); }

private:
    struct Item {
        std::variant<float, std::string, JsonText> Value;
        int MinBuildNo = 0;
        // 0 for all builds.
        int MaxBuildNo = 0;
    };

    template <class T> T Get(std::string_view key, T otherwise) const
    {
        const Item* const item = Find(key);
        const T* const value = item != nullptr ? std::get_if<T>(&item->Value) : nullptr;
        return value != nullptr ? *value : std::move(otherwise);
    }
    // Null where there is none for this build.
    const Item* Find(std::string_view key) const;

    void TryFetch();
    Task<> Fetch();
    std::optional<std::string> Decrypt(std::string_view encrypted) const;
    // False, with a line in the log and without any change, where it can't be read.
    bool Load(std::string_view json);

    BuildData& _buildData = inject;
    DateProvider& _dateProvider = inject;
    HttpClient& _http = inject;
    UserPrefs& _userPrefs = inject;

    std::map<std::string, Item, std::less<>> _values;
};

} // namespace game

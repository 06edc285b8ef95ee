/*
 * Changes and lists the values in the map. Each change, by Set or Delete, ends in OnChanged,
 * through which a derived class learns what it has to store.
 */
#include "app/persistence/NamedValues.h"

#include "engine/Log.h"

namespace game {

std::vector<std::string> NamedValues::GetAllKeys() const
{
    std::vector<std::string> keys;
    keys.reserve(_values.size());
    for (const auto& [key, value] : _values)
        keys.push_back(key);
    return keys;
}

void NamedValues::PrintAll() const
{
    for (const auto& [key, value] : _values)
        Log::D("Prefs", "{} => {}", key, value.ToText());
}

void NamedValues::Delete(std::string_view key)
{
    if (const auto found = _values.find(key); found != _values.end())
        _values.erase(found);
    // Also called if there was no such value.
    OnChanged(key);
}

void NamedValues::Clear()
{
    // Goes through a copy of the keys, because Delete erases from the map that would otherwise be
    // iterated.
    for (const std::string& key : GetAllKeys())
        Delete(key);
}

void NamedValues::LogMisfit(std::string_view key, const Value& value)
{
    Log::E("Prefs", "{} can't be {}. It counts as missing.", key, value.ToText());
}

void NamedValues::Set(std::string_view key, Value value)
{
    if (const auto found = _values.find(key); found != _values.end())
        found->second = std::move(value);
    else
        _values.emplace(key, std::move(value));
    OnChanged(key);
}

} // namespace game

#pragma once

#include "ui/attention/Attention.h"

#include <functional>
#include <utility>

namespace game {

// Runs any action when its turn has come:
//     auto& greeting = _attentionManager.RequestAttention<CustomActionAttention>();
//     greeting.SetData([this] { Greet(); },
//                      {.Name = "Greeting", .Priority = AttentionPriorities::CustomAction});
//     _attentionManager.AddInTurn(greeting);
class CustomActionAttention : public IAttention {
public:
    void SetData(std::function<void()> action, AttentionProperties properties)
    {
        _action = std::move(action);
        _properties = std::move(properties);
    }

    Task<> Run() override
    {
        if (_action)
            _action();
        return {};
    }
    AttentionProperties GetProperties() const override { return _properties; }

private:
    std::function<void()> _action;
    AttentionProperties _properties;
};

} // namespace game

#pragma once

#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"

#include <string_view>

namespace game {

using namespace engine;

// An entry in the list of running transactions.
class TransactionDebugLabel : public RectComponent {
public:
    void Show(int poolInstanceId, std::string_view text);
    // Call this when the transaction has finished.
    Task<> Fade();

    // Identifies the transaction, see Transaction::PoolInstanceId().
    int PoolInstanceId() const { return _poolInstanceId; }

private:
    CanvasGroup& _group = field("group");
    Image& _background = field("background");
    Label& _label = field("label");
    Color _activeColor = field("activeColor", White);
    Color _inactiveColor = field("inactiveColor", White);
    float _lineHeight = field("lineHeight", 50.0f);

    int _poolInstanceId = 0;
};

} // namespace game

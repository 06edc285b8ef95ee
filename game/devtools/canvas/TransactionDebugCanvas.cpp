/*
 * Keeps a list of labels in step with the transaction manager's active transactions. Each tick
 * matches the two by pool instance id, retires labels whose transaction is gone and then creates
 * labels for new ones. A retired label leaves _labels at once but joins _freeLabels only after its
 * fade, so it is in neither list meanwhile and can't be reused while it is still visible.
 */
#include "board/transactions/PopTransaction.h"
#include "board/transactions/TransactionManager.h"
#include "devtools/canvas/TransactionDebugLabel.h"
#include "engine/container/Hooks.h"
#include "engine/scene/Template.h"

#include <algorithm>

namespace game {

namespace {

// A transaction's log line ends with the name of its class.
std::string GetClassName(const Transaction& transaction)
{
    // Without a space, rfind gives npos, and npos + 1 wraps to 0, so the whole text is returned.
    const std::string info = transaction.GetLogInfo();
    return info.substr(info.rfind(' ') + 1);
}

} // namespace

// Lists the transactions that run on the board, the newest on top. Finished ones fade out.
class TransactionDebugCanvas : public RectComponent, public Tickable {
public:
    void Tick() override
    {
        // Walks a copy, because RemoveLabel erases from _labels.
        for (TransactionDebugLabel* const label : std::vector(_labels))
            if (std::ranges::count(_tm.ActiveTransactions(), label->PoolInstanceId(),
                                   &Transaction::PoolInstanceId) == 0)
                Launch(RemoveLabel(label));
        for (const Transaction* const transaction : _tm.ActiveTransactions())
            if (std::ranges::count(_labels, transaction->PoolInstanceId(),
                                   &TransactionDebugLabel::PoolInstanceId) == 0)
                CreateLabel(*transaction);
    }

private:
    void CreateLabel(const Transaction& transaction)
    {
        std::string text = GetClassName(transaction);
        // A pop that another transaction caused gets a second line with the class of that
        // transaction.
        if (const auto* const pop = dynamic_cast<const PopTransaction*>(&transaction);
            pop != nullptr && pop->Source().transaction != nullptr)
            text += "\n - " + GetClassName(*pop->Source().transaction);

        // The pool grows only when no faded label is waiting, so its size follows the largest
        // number of labels shown at the same time.
        if (_freeLabels.empty())
            _freeLabels.push_back(
                &_labelTemplate.Make<TransactionDebugLabel>(object().container(), &_content));
        TransactionDebugLabel& label = *_freeLabels.back();
        _freeLabels.pop_back();
        _labels.push_back(&label);
        label.object().SetActive(true);
        label.Rectangle().SetSiblingIndex(0);
        label.Show(transaction.PoolInstanceId(), text);
    }

    Task<> RemoveLabel(TransactionDebugLabel* label)
    {
        // Has to happen before the fade. Otherwise the next tick would find the label again and
        // launch a second fade for it.
        std::erase(_labels, label);
        co_await label->Fade();
        label->object().SetActive(false);
        _freeLabels.push_back(label);
    }

    TransactionManager& _tm = inject;

    const Template& _labelTemplate = field("label");
    RectTransform& _content = field("content");

    std::vector<TransactionDebugLabel*> _labels;
    std::vector<TransactionDebugLabel*> _freeLabels;
};

REGISTER_COMPONENT(TransactionDebugCanvas);

} // namespace game

/*
 * Takes the last known count when it wakes and then follows the signals of the bus. Both ways end
 * in Show(), so text and visibility can't disagree.
 */
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "online/OnlineSignals.h"
#include "online/support/SupportChatController.h"

namespace game {

// The number of unread messages from the support team. Hidden if there are none.
class SupportUnreadBadge : public Component {
    void Awake() override
    {
        // A count of 0 switches off this very object, and only a later signal switches it on
        // again.
        _bus.Subscribe(this, &SupportUnreadBadge::OnUnreadCountReceived);
        Show(_supportChat.LastUnreadCount());
    }
    void OnUnreadCountReceived(const SupportChatUnreadCountReceivedSignal& signal)
    {
        Show(signal.UnreadCount);
    }

    void Show(std::int64_t count)
    {
        object().SetActive(count > 0);
        _number.SetText(std::to_string(count));
    }

    SignalBus& _bus = inject;
    SupportChatController& _supportChat = inject;

    Label& _number = field("number");
};

REGISTER_COMPONENT(SupportUnreadBadge);

} // namespace game

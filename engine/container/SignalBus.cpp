/*
 * Finds the channel of a signal and works on its subscriptions. FindChannel() looks in the bus's
 * own container and then in its parents, and keeps what it finds in _known, so that later lookups
 * skip the climb. Channels belong to the bus that declares them; _known only points to them.
 * Subscribing to an undeclared signal throws, while firing one is logged and dropped.
 */
#include "engine/container/SignalBus.h"

#include "engine/Log.h"

#include <stdexcept>

namespace engine {

void SignalBus::Declare(TypeTag tag, std::string_view name, Subscribers subscribers)
{
    _declared[tag] = std::make_unique<Channel>(Channel{.Name = name, .Expectation = subscribers});
    // A parent's channel may have been found before, and would go on hiding the new one.
    _known.erase(tag);
}

SignalBus::Channel* SignalBus::FindChannel(TypeTag tag)
{
    if (const auto known = _known.find(tag); known != _known.end())
        return known->second;

    for (Container* container = &_container; container != nullptr; container = container->Parent()) {
        auto& declared = container->Signals()._declared;
        if (const auto found = declared.find(tag); found != declared.end())
            return _known[tag] = found->second.get();
    }
    // A miss isn't remembered, so a later declaration is still found.
    return nullptr;
}

SignalBus::Channel& SignalBus::ChannelOf(TypeTag tag, std::string_view name)
{
    if (Channel* channel = FindChannel(tag))
        return *channel;
    throw std::logic_error("No container above '" + _container.Name() + "' declares " + std::string(name) +
                           ".");
}

void SignalBus::Remove(TypeTag tag, const void* owner, const Method& handler)
{
    if (const Channel* channel = FindChannel(tag))
        channel->Subscriptions.ForEach([&](Subscription& subscription) {
            if (subscription.Subscriber == owner && subscription.Handler == handler)
                subscription.End();
        });
}

void SignalBus::RemoveAll(const void* owner)
{
    // Looks only at channels this bus has found; subscribing through it finds them.
    for (const auto& [tag, channel] : _known)
        channel->Subscriptions.ForEach([&](Subscription& subscription) {
            if (subscription.Subscriber == owner)
                subscription.End();
        });
}

void SignalBus::Fire(TypeTag tag, std::string_view name, const void* signal)
{
    const Channel* channel = FindChannel(tag);
    if (channel == nullptr) {
        Log::E("SignalBus", "No container above '{}' declares {}.", _container.Name(), name);
        return;
    }
    // Ended subscriptions aren't visited, so a channel that has only those counts as unheard.
    bool isHeard = false;
    channel->Subscriptions.ForEach([&](const Subscription& subscription) {
        isHeard = true;
        subscription.Run(subscription.Invoke, subscription.Object, subscription.Handler, signal);
    });
    if (!isHeard && channel->Expectation == Subscribers::Expected)
        Log::W("SignalBus", "{} was fired, but nobody has subscribed to it.", name);
}

} // namespace engine

/*
 * Delivers signals through channels that are declared by type in a container and serve it and the
 * containers below. Add puts a subscription into the nearest channel upwards and notes that
 * channel under the owner, so that RemoveAll and End find it again even in a parent's bus. Ending
 * only marks a subscription by a null owner; Tidy erases the marked ones once no Fire is going
 * through the channel.
 */
#include "engine/SignalBus.h"

#include "engine/Container.h"
#include "engine/Log.h"

#include <algorithm>
#include <stdexcept>

namespace engine {

SignalBus::~SignalBus()
{
    End();
}

void SignalBus::Declare(TypeTag tag, std::string_view name, Subscribers subscribers)
{
    _declared[tag] = std::make_unique<Channel>(Channel{.Name = name, .Expectation = subscribers});
    // This bus may have cached a parent's channel, which the new one now hides.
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
    // A miss isn't cached, so a declaration made later is still found.
    return nullptr;
}

void SignalBus::Add(TypeTag tag, std::string_view name, const Subscription& subscription)
{
    Channel* channel = FindChannel(tag);
    if (channel == nullptr)
        throw std::logic_error("No container above '" + _container.Name() + "' declares " +
                               std::string(name) + ".");
    channel->Subscriptions.push_back(subscription);
    auto& channels = _owners[subscription.Owner];
    if (std::ranges::find(channels, channel) == channels.end())
        channels.push_back(channel);
}

template <class Match> void SignalBus::EndMatching(Channel& channel, Match match)
{
    for (Subscription& subscription : channel.Subscriptions)
        if (subscription.Owner != nullptr && match(subscription)) {
            subscription.Owner = nullptr;
            channel.HasEnded = true;
        }
    Tidy(channel);
}

void SignalBus::Tidy(Channel& channel)
{
    // Firing also counts nested fires. Erasing during one would shift the indices that Fire goes
    // by, and subscribers would be skipped.
    if (channel.Firing > 0 || !channel.HasEnded)
        return;
    std::erase_if(channel.Subscriptions,
                  [](const Subscription& subscription) { return !subscription.Owner; });
    channel.HasEnded = false;
}

void SignalBus::Remove(TypeTag tag, const void* owner, const Method& handler)
{
    if (Channel* channel = FindChannel(tag))
        EndMatching(*channel, [&](const Subscription& subscription) {
            return subscription.Owner == owner && subscription.Handler == handler;
        });
}

void SignalBus::RemoveAll(const void* owner)
{
    const auto found = _owners.find(owner);
    if (found == _owners.end())
        return;
    for (Channel* channel : found->second)
        EndMatching(*channel, [&](const Subscription& subscription) {
            // The channel may be a parent's, where the same owner can also have subscribed through
            // another bus. Those subscriptions stay.
            return subscription.Owner == owner && subscription.Through == this;
        });
    _owners.erase(found);
}

void SignalBus::End()
{
    while (!_owners.empty())
        RemoveAll(_owners.begin()->first);
}

void SignalBus::Fire(TypeTag tag, std::string_view name, const void* signal)
{
    Channel* channel = FindChannel(tag);
    if (channel == nullptr) {
        Log::E("SignalBus", "No container above '{}' declares {}.", _container.Name(), name);
        return;
    }
    if (channel->Subscriptions.empty() && channel->Expectation == Subscribers::Expected)
        Log::W("SignalBus", "{} was fired, but nobody has subscribed to it.", name);

    struct Guard {
        Channel& channel;
        explicit Guard(Channel& fired) : channel(fired) { ++channel.Firing; }
        ~Guard()
        {
            // Also reached when a handler throws, so the count can't stay up and block tidying for
            // good.
            --channel.Firing;
            Tidy(channel);
        }
    } guard(*channel);

    // Those who subscribe meanwhile hear the next one. The list may grow, so nothing is held by reference.
    const std::size_t count = channel->Subscriptions.size();
    for (std::size_t i = 0; i < count; ++i) {
        const Subscription subscription = channel->Subscriptions[i];
        // Checked just before the call: if the first of three subscribers ends the third and adds
        // a fourth, only the first two are called this time.
        if (subscription.Owner != nullptr)
            subscription.Invoke(subscription.Object, subscription.Handler, signal);
    }
}

} // namespace engine

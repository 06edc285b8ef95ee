/*
 * Makes event buttons from templates and keeps each column sorted by priority. The installer puts
 * the scene's own instance into the container, so that others can have it injected.
 * ClaimTrackedRewardsAttention asks it whether a bar is still filling.
 */
#include "meta/liveops/MetaLiveopsButtons.h"

#include "app/bundles/AssetBundleManager.h"
#include "engine/scene/Template.h"
#include "meta/liveops/MetaLiveopsButtonWidget.h"
#include "meta/liveops/RewardTrackerWidget.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENT(MetaLiveopsButtons);

MetaLiveopsButtonWidget* MetaLiveopsButtons::Add(std::string_view name)
{
    const auto* const source = _assetBundleManager.LoadAsset<Template>(name);
    if (source == nullptr)
        return nullptr;
    // The column is known only once the widget exists, so the button starts in the left one and is
    // then moved.
    auto& button = source->Make<MetaLiveopsButtonWidget>(_container, &_left);
    RectTransform& column = button.IsInLeftColumn() ? _left : _right;
    button.transform().SetParent(&column, Placement::KeepLocal);
    // Counts the buttons that stay above. With 10, 20 and 20 in the column, a new 20 gets index 3,
    // behind its equals, and a new 15 gets index 1. The new button is already a child and must not
    // count itself.
    const auto isBefore = [&](const Transform* other) {
        return other != &button.transform() &&
               other->object().Get<MetaLiveopsButtonWidget>().ButtonPriority() <= button.ButtonPriority();
    };
    button.transform().SetSiblingIndex(static_cast<int>(std::ranges::count_if(column.Children(), isBefore)));
    return &button;
}

void MetaLiveopsButtons::Remove(MetaLiveopsButtonWidget* button)
{
    if (button != nullptr)
        button->object().Destroy();
}

bool MetaLiveopsButtons::AreShowingProgress() const
{
    return std::ranges::any_of(object().AllBelow<RewardTrackerWidget>(),
                               &RewardTrackerWidget::IsShowingProgress);
}

class MetaLiveopsButtonsInstaller : public Installer {
public:
    void Install(Container& container) override { container.AddExisting(_buttons); }

private:
    MetaLiveopsButtons& _buttons = field("buttons");
};

REGISTER_COMPONENT(MetaLiveopsButtonsInstaller, Installer);

} // namespace game

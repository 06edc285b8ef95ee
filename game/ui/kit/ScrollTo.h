#pragma once

#include "engine/ui/ScrollView.h"

namespace game {

using namespace engine;

// Scrolls so that an item of the view's content lies in the middle of the view, as far as the content's ends
// allow. The content has to be laid out already.
void ScrollTo(ScrollView& view, const RectTransform& item);

} // namespace game

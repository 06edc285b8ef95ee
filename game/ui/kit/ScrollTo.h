#pragma once

#include "engine/ui/ScrollView.h"

namespace game {

using namespace engine;

// Brings something that lies in the view's content into its middle, as far as the content's ends allow. The
// content is laid out.
void ScrollTo(ScrollView& view, const RectTransform& item);

} // namespace game

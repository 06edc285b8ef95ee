#pragma once

#include "engine/ui/ScrollView.h"

namespace game {

using namespace engine;

// Scrolls so that a place of the view's content, given in the world, lies in the middle of the view, as far
// as the content's ends allow. The content has to be laid out already.
void ScrollTo(ScrollView& view, Vec2 place);

} // namespace game

#include "meta/map/MapBackground.h"

namespace game {

REGISTER_COMPONENT(MapBackground);

} // namespace game

/*
 * Registers the bush, the chocolate and the gnome as items.
 */
#include "obstacles/Bush.h"
#include "obstacles/Chocolate.h"
#include "obstacles/Gnome.h"

namespace game {

REGISTER_COMPONENT(Bush, Item);
REGISTER_COMPONENT(Chocolate, Item);
REGISTER_COMPONENT(Gnome, Item);

} // namespace game

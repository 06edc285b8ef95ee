/*
 * Registers StaticProxyItem as a component derived from Item.
 */
#include "board/items/StaticProxyItem.h"

namespace game {

REGISTER_COMPONENT(StaticProxyItem, Item);

} // namespace game

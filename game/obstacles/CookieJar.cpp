#include "obstacles/CookieJar.h"

namespace game {

REGISTER_COMPONENT(CookieJar, Item);

} // namespace game

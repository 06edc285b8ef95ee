#include "obstacles/CookieJar.h"

#include "board/transactions/InPlacePopTransaction.h"
#include "board/transactions/TransactionManager.h"

namespace game {

REGISTER_COMPONENT(CookieJar, Item);

static constexpr Seconds cookieJarRest = 200ms;

Transaction* CookieJar::CreatePopTransaction(const ItemData& itemData, const PopSource& popSource)
{
    return &_tm.CreateTransaction<InPlacePopTransaction>("CookieJar")
                .SetData(itemData, popSource, GoalCount::None, cookieJarRest);
}

Transaction* CookieJar::CreatePopCollectTransaction(const ItemData& itemData, const PopSource& popSource,
                                                    const Vec3&)
{
    return &_tm.CreateTransaction<InPlacePopTransaction>("CookieJar")
                .SetData(itemData, popSource, GoalCount::One, cookieJarRest);
}

} // namespace game

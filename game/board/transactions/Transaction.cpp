/*
 * Writes a transaction for the log, like "#7 - 120 - AutoMatchSystem - MatchItemMergeTransaction":
 * Id, frame, creator, class.
 */
#include "board/transactions/Transaction.h"

#include <fmt/format.h>

namespace game {

std::string Transaction::GetLogInfo() const
{
    return fmt::format("#{} - {} - {} - {}", _id, _createdOnFrame, _createdBy, _className);
}

} // namespace game

#pragma once

#include "mechanics/MatchInfo.h"

namespace game {

class Transaction;
class TransactionManager;

// The transaction that lets the items of a match pop or merge into a special item. It has yet to be started.
Transaction& CreateMatchTransaction(TransactionManager& tm, const MatchInfo& match, MatchCause cause);

} // namespace game

/*
 * Runs the manager on a board without a game scene and reads the order of events from a text. Each
 * Work appends its name when it starts and the name after a slash when it ends, so "long /long "
 * is one complete run. TransactionBoard::After lets frames pass and hands over what has been
 * written since the last call; with 0 it shows what happened at once. In between, the tests ask
 * the manager for its state.
 */
#include "board/transactions/TransactionManager.h"

#include "board/transactions/LevelPhantomWallData.h"
#include "engine/Frame.h"
#include "engine/Log.h"

#include <gtest/gtest.h>
#include <stdexcept>

namespace game {
namespace {

struct Journal : std::string {};

class Work : public Transaction {
public:
    Work& SetData(std::string name, int frames = 0)
    {
        _name = std::move(name);
        _frames = frames;
        return *this;
    }

    Task<> Start() override
    {
        _journal += _name + " ";
        if (_frames > 0)
            co_await Frames(_frames);
        // Throws after the wait, so the journal shows "fail " without "/fail ".
        if (_name == "fail")
            throw std::runtime_error("broken");
        _journal += "/" + _name + " ";
    }

private:
    Journal& _journal = inject;

    std::string _name;
    int _frames = 0;
};

class QuietWork : public Work {
public:
    bool IsLevelSettleBreaker() const override { return false; }
};

struct TransactionBoard {
    // Stands first, as members are initialised in the order of declaration and the references
    // below come out of it.
    Container container;
    Journal& journal = container.Add<Journal>();
    LevelPhantomWallData& walls = container.Add<LevelPhantomWallData>();
    TransactionPool& pool = container.Add<TransactionPool>();
    TransactionManager& tm = container.Add<TransactionManager>();

    TransactionBoard()
    {
        container.Open();
        walls.Initialize(9, 11);
    }

    Work& Create(std::string name, int frames = 0)
    {
        return tm.CreateTransaction<Work>().SetData(std::move(name), frames);
    }
    std::string After(int frames)
    {
        for (int i = 0; i < frames; ++i)
            Frame::Run(16ms);
        return std::exchange(static_cast<std::string&>(journal), {});
    }
};

TEST(TransactionManager, UsesTransactionsAgain)
{
    TransactionBoard board;
    Work& first = board.Create("a");
    const int id = first.Id(), use = first.PoolInstanceId();
    board.tm.AddAndStart(first);
    EXPECT_EQ(board.After(0), "a /a ");
    EXPECT_FALSE(board.tm.HasActiveTransactions());

    // The pool hands out last what it got back last.
    for (int i = 0; i < 7; ++i)
        EXPECT_NE(&board.Create("other"), &first);
    // Nothing is registered for Work, so the first Create made GrowthCount = 8 objects. The
    // released one went behind the seven others.
    EXPECT_EQ(&board.Create("again"), &first);
    EXPECT_EQ(first.Id(), id);
    // The seven others and this one each counted up once: 7 + 1 = 8.
    EXPECT_EQ(first.PoolInstanceId(), use + 8);
}

TEST(TransactionManager, StartsInTheRightOrder)
{
    TransactionBoard board;
    Work& long_ = board.Create("long", 2);
    board.tm.AddAfter(board.Create("next", 1), long_);
    board.tm.AddAndStart(long_);
    board.tm.AddToEndQueue(board.Create("end1", 1));
    board.tm.AddToEndQueue(board.Create("end2"));
    board.tm.AddPostGameLoopTransaction(board.Create("queued"));
    // One of the two frames of long is left, so next and the end queue still wait.
    EXPECT_EQ(board.After(1), "long ");
    board.tm.RunPostGameLoopTransactions();
    EXPECT_EQ(board.After(0), "queued /queued ");
    EXPECT_EQ(board.After(1), "/long next ");
    // end1 had to wait for next as well, which became active before long left the list.
    EXPECT_EQ(board.After(1), "/next end1 ");
    EXPECT_EQ(board.After(1), "/end1 end2 /end2 ");

    board.tm.AddAndStartNextFrame(board.Create("later"));
    EXPECT_TRUE(board.tm.HasActiveTransactions());
    EXPECT_EQ(board.After(0), "");
    EXPECT_EQ(board.After(1), "later /later ");
}

TEST(TransactionManager, StartsAfterAllThatAreActive)
{
    TransactionBoard board;
    board.tm.AddAndStart(board.Create("short", 1));
    board.tm.AddAndStart(board.Create("long", 2));
    Work& last = board.Create("last");
    board.tm.AddAfterEach(last);
    // Waiting for others isn't running, so only Among::All finds it.
    EXPECT_EQ(board.tm.GetTransaction(last.Id()), nullptr);
    EXPECT_EQ(board.tm.GetTransaction(last.Id(), TransactionManager::Among::All), &last);
    // short is done, but last still has an entry for long.
    EXPECT_EQ(board.After(1), "short long /short ");
    EXPECT_EQ(board.After(1), "/long last /last ");

    board.tm.AddAfterEach(board.Create("alone"));
    EXPECT_EQ(board.After(0), "alone /alone ");
}

TEST(TransactionManager, OneOfAClassIsEnoughInTheEndQueue)
{
    TransactionBoard board;
    board.tm.AddAndStart(board.Create("long", 1));
    board.tm.AddToEndQueueIfNone(board.Create("end"));
    // Goes straight back to the pool, so "same" doesn't turn up below. QuietWork derives from Work
    // but has its own tag and is queued.
    board.tm.AddToEndQueueIfNone(board.Create("same"));
    board.tm.AddToEndQueueIfNone(board.tm.CreateTransaction<QuietWork>().SetData("other"));
    EXPECT_EQ(board.After(3), "long /long end /end other /other ");
}

TEST(TransactionManager, KnowsWhatKeepsTheBoardFromSettling)
{
    TransactionBoard board;
    board.tm.AddAndStart(board.tm.CreateTransaction<QuietWork>().SetData("quiet", 1));
    EXPECT_FALSE(board.tm.HasAnyLevelSettleBreakerTransaction());
    EXPECT_TRUE(board.tm.AnyActiveTransactionOf<Work>());

    board.tm.AddToEndQueue(board.Create("end"));
    // Work is a breaker, but what waits in the end queue doesn't count.
    EXPECT_FALSE(board.tm.HasAnyLevelSettleBreakerTransaction());
    board.tm.AddPostGameLoopTransaction(board.Create("queued"));
    EXPECT_TRUE(board.tm.HasAnyLevelSettleBreakerTransaction());
}

TEST(TransactionManager, AFailureDoesntHoldTheBoard)
{
    TransactionBoard board;
    std::string logged;
    const auto sink = LogOutput::SetSink([&](const LogEntry& entry) { logged = entry.Message; });
    Work& failing = board.Create("fail", 1);
    // The wall carries the transaction's id, by which OnFinish removes it even after an exception.
    board.walls.AddPhantomWall(PhantomWall::AsSingleGrid(failing.Id(), {3, 3}));
    board.tm.AddAndStart(failing);
    board.tm.AddToEndQueue(board.Create("end"));
    EXPECT_TRUE(board.walls.IsThereAnyPhantomWalls());

    EXPECT_EQ(board.After(1), "fail end /end ");
    // The sink refers to the local string, so the former one has to be back before that goes.
    LogOutput::SetSink(sink);
    EXPECT_EQ(logged, "broken");
    EXPECT_FALSE(board.walls.IsThereAnyPhantomWalls());
}

} // namespace
} // namespace game

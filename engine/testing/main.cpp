#include "engine/Log.h"

#include <gtest/gtest.h>

namespace {

using namespace engine;

// An error in the log fails the test in which it happens, unless the test catches it (CaughtLog.h).
class ErrorWatch : public ::testing::EmptyTestEventListener {
    void OnTestStart(const ::testing::TestInfo&) override
    {
        _usual = LogOutput::SetSink([this](const LogEntry& entry) {
            _usual(entry);
            if (entry.Level >= LogLevel::Error)
                ADD_FAILURE() << "An error was logged: " << entry.Message;
        });
    }
    void OnTestEnd(const ::testing::TestInfo&) override { LogOutput::SetSink(std::move(_usual)); }

    LogOutput::Sink _usual;
};

} // namespace

int main(int count, char** arguments)
{
    ::testing::InitGoogleTest(&count, arguments);
    ::testing::UnitTest::GetInstance()->listeners().Append(new ErrorWatch);
    return RUN_ALL_TESTS();
}

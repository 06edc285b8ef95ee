/*
 * Parses short scripts, plays them against the real input queue and compares what the game would
 * see. Play does the whole way from text to a log with a line for each eventful frame, and answers
 * "refused" if parsing fails. The expected numbers are for a screen of 200 by 100.
 */
#include "engine/input/TouchScript.h"

#include "engine/Frame.h"
#include "engine/Log.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

// The input that the game gets, a line for each frame that has any.
std::string Play(std::string_view text, Vec2 screenSize = {200, 100})
{
    std::optional<TouchScript> script = TouchScript::Parse(text, "test.touches");
    if (!script)
        return "refused";
    std::string seen;
    // Read before the loop, since playing removes the events.
    const int lastFrame = script->LastFrame();
    // One frame more than the script has, so that the last touch is gone before the next test, and
    // anything late would show.
    for (int frame = 1; frame <= lastFrame + 1; ++frame) {
        script->Play(frame, screenSize);
        Frame::Run(16ms);
        std::string line;
        for (const Touch& touch : Input::Touches())
            if (touch.Phase != TouchPhase::Stationary)
                line += fmt::format(" {}{:g},{:g}", "bmsec"[static_cast<int>(touch.Phase)], touch.Position.x,
                                    touch.Position.y);
        for (const Keystroke& stroke : Input::Typed())
            line += fmt::format(" {}{}", stroke.Text, static_cast<int>(stroke.key));
        if (!line.empty())
            seen += fmt::format("{}:{}\n", frame, line);
    }
    return seen;
}

TEST(TouchScript, PlaysLinesAtTheirMoments)
{
    // The tap lasts from 3 to 5, and frame 4 is left out as stationary. 0.05 seconds are 3 frames,
    // so the swipe starts at 8 and ends at 12; two frames later comes the key. Its 97 is the code
    // of 'a'. The last move shares frame 12 with the release and shows only as the end.
    EXPECT_EQ(Play("# a comment\n"
                   "\n"
                   "3 tap 50%,20 for 2\r\n"
                   "+0.05s swipe 0,0 10,0 10,20 in 4\n"
                   "+2 key a for 1\n"),
              "3: b100,20\n"
              "5: e100,20\n"
              "8: b0,0\n"
              "9: m5,0\n"
              "10: m10,0\n"
              "11: m10,10\n"
              "12: e10,20\n"
              "14: 97\n");
}

TEST(TouchScript, EveryLineHasItsOwnFinger)
{
    EXPECT_EQ(Play("1 swipe 40%,50% 30%,50% in 2\n"
                   "1 swipe 60%,50% 70%,50% in 2\n"),
              "1: b80,50 b120,50\n"
              "2: m70,50 m130,50\n"
              "3: e60,50 e140,50\n");
}

TEST(TouchScript, NamesTheLineThatItCannotRead)
{
    std::string logged;
    // The sink refers to a local string, so the old one has to be back before the test returns.
    // The checks in the loop are therefore EXPECT, which goes on after a failure.
    const LogOutput::Sink before = LogOutput::SetSink([&](const LogEntry& entry) { logged = entry.Message; });
    for (const char* line :
         {"tap 1,1", "5", "5 knock 1,1", "5 tap 1", "5 tap 1,x", "5 tap nan,1", "5 swipe 1,1", "-5 tap 1,1",
          "5 tap 1,1 in 5", "5 tap 1,1 for 9999999s", "5 key Any", "5 key F13"}) {
        SCOPED_TRACE(line);
        logged.clear();
        // The good first line shows that the message counts lines and names the second.
        EXPECT_EQ(Play(std::string("1 tap 1,1\n") + line), "refused");
        EXPECT_TRUE(logged.starts_with("test.touches:2: ")) << logged;
    }
    LogOutput::SetSink(before);
}

} // namespace
} // namespace engine

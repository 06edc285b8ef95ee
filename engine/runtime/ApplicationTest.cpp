/*
 * Runs whole headless games through Run() and compares what their services wrote and which exit
 * code came back. The container creates the services, out of the tests' reach, so they report
 * through one shared string, which has to be cleared before a run whose text matters. The tests
 * cover repeatable runs at different rates, the spreading of touches over frames, and the effect
 * of logged errors.
 */
#include "engine/runtime/Application.h"

#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "engine/container/Container.h"
#include "engine/device/Clock.h"
#include "engine/device/Folders.h"
#include "engine/device/Lifecycle.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/testing/CaughtLog.h"

#include <SDL2/SDL_events.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <fmt/format.h>
#include <fstream>

namespace engine {
namespace {

std::string written;

// Writes down all that could differ from run to run.
class Diary : public Tickable {
public:
    void Tick() override
    {
        written += fmt::format("{} {} {}", Time::Delta().count(), Random::Range(0, 1000),
                               _clock.Now().time_since_epoch().count());
        for (const Touch& touch : Input::Touches())
            written += fmt::format(" {},{}", touch.Position.x, touch.Position.y);
        written += '\n';
        if (Input::IsPressed(Key::Escape))
            _lifecycle.Quit();
    }

private:
    Clock& _clock = inject;
    Lifecycle& _lifecycle = inject;
};

int RunWith(const std::function<void(Container&)>& fill, std::vector<std::string> arguments)
{
    // Stands in the place of the program's name, which the parser skips.
    arguments.insert(arguments.begin(), "diary");
    std::vector<char*> pointers;
    // Pointers are taken after the insertion, which may move the strings. Run() gets mutable ones,
    // as main() does.
    for (std::string& argument : arguments)
        pointers.push_back(argument.data());
    return Run({.Title = "Diary", .Fill = fill}, static_cast<int>(pointers.size()), pointers.data());
}

int RunDiary(std::vector<std::string> arguments)
{
    written.clear();
    return RunWith([](Container& process) { process.Add<Diary>(); }, std::move(arguments));
}

TEST(Application, PlaysTheSameGameAgainWithoutAWindow)
{
    const std::filesystem::path file = std::filesystem::temp_directory_path() / "application_test.touches";
    std::ofstream(file) << "3 swipe 10%,10% 50%,50%\n+5 key Escape\n";

    ASSERT_EQ(RunDiary({"--headless", "--touches", file}), 0);
    const std::string first = written;
    // Diary writes a line per tick, so the game ended in its 18th frame, by the scripted Escape
    // and not by a limit.
    EXPECT_EQ(std::ranges::count(first, '\n'), 18);
    // At 30 a picture usually covers two frames, at 144 many pictures cover none. Neither may
    // change what the game sees.
    for (const char* const rate : {"30", "60", "144"}) {
        ASSERT_EQ(RunDiary({"--headless", "--touches", file, "--rate", rate}), 0);
        EXPECT_EQ(written, first) << rate;
    }
    // A headless run takes seed 1 unless told otherwise, so 8 has to give other numbers.
    ASSERT_EQ(RunDiary({"--headless", "--touches", file, "--seed", "8"}), 0);
    EXPECT_NE(written, first);
    std::filesystem::remove(file);

    EXPECT_EQ(RunDiary({"--headless", "--frames", "1", "--clock", "2026-12-24"}), 0);
    const auto seconds = ParseDate("2026-12-24T00:00:00Z")->time_since_epoch() / 1s;
    // Looks just for the leading digits, as the diary's count is finer than seconds and the first
    // frame has already added a sixtieth of one.
    EXPECT_NE(written.find(fmt::format(" {}", seconds)), std::string::npos) << written;

    EXPECT_EQ(RunDiary({"--headless", "--touches", "nowhere"}), 1);
    // Unknown options are refused before a Program exists, so nothing is written.
    EXPECT_EQ(RunDiary({"--sideways"}), 2);
    EXPECT_EQ(written, "");
}

TEST(Application, SpreadsTheTouchesOfALongPictureOverItsFrames)
{
    // Reports a finger's whole way between two pictures.
    class QuickFinger : public Tickable {
    public:
        void Tick() override
        {
            for (const Touch& touch : Input::Touches())
                written += fmt::format("{:.2f} ", touch.Position.x / Screen::Size().x);
            // Pushes its events in a single frame, counted from the service's creation, since
            // other games may have run in this process before.
            if (Time::FrameCount() != _first)
                return;
            for (int i = 0; i < 8; ++i) {
                // Eight events of one finger, from 0 to 7/8 of the width, wait in the queue for
                // the next picture.
                SDL_Event event{.tfinger = {.type = i == 0 ? SDL_FINGERDOWN : SDL_FINGERMOTION}};
                event.tfinger.x = static_cast<float>(i) / 8;
                SDL_PushEvent(&event);
            }
        }

    private:
        int _first = Time::FrameCount() + 1;
    };
    written.clear();
    ASSERT_EQ(RunWith([](Container& process) { process.Add<QuickFinger>(); },
                      {"--headless", "--rate", "15", "--frames", "8"}),
              0);
    // At rate 15 the first picture gets 2 frames, as FrameClock caps an unusual wait, and the
    // second gets 4. These see the finger at 0, 3/8, 5/8 and 7/8; 0.375 and 0.625 lie halfway and
    // round to the even digit.
    EXPECT_TRUE(written.starts_with("0.00 0.38 0.62 0.88 ")) << written;
}

TEST(Application, FailsWithoutAWindowWhenAnErrorWasLogged)
{
    class Clumsy : public Initializable {
    public:
        void Initialize() override { Log::E("Clumsy", "The milk boils over."); }
    };
    const testing::CaughtLog log;
    const auto fill = [](Container& process) { process.Add<Clumsy>(); };
    // The game itself ends normally after one frame; the 1 comes from the error counted while the
    // container opened.
    EXPECT_EQ(RunWith(fill, {"--headless", "--frames", "1"}), 1);
    // Only its own errors count.
    EXPECT_EQ(RunWith({[](Container&) {}}, {"--headless", "--frames", "1"}), 0);
}

} // namespace
} // namespace engine

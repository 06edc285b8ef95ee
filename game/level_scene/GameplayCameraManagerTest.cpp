#include "level_scene/GameplayCameraManager.h"

#include "board/level/LevelSignals.h"
#include "engine/Frame.h"
#include "engine/container/SignalBus.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/Template.h"
#include "engine/scene/Transform.h"

#include <cmath>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace game {
namespace {

struct CameraTest : ::testing::Test {
    Container container;
    GameplayCameraManager* manager = nullptr;

    CameraTest()
    {
        Screen::Resize(900, 1600);
        container.Signals().Declare<RequestCameraShakeSignal>();
        container.Open();
        struct : AssetSource {
            void* FindAsset(TypeTag, std::string_view) override { return nullptr; }
        } noAssets;
        const auto content = nlohmann::ordered_json::parse(R"({
            "GameplayCameraManager": {"camera": "board/eye", "mount": "board", "topCamera": "top"},
            "children": {"board": {"children": {"eye": {"Camera": {}}}}, "top": {"Camera": {"sees": "UI"}}}
        })");
        manager = &Template("cameras", content, noAssets).Make<GameplayCameraManager>(container);
    }

    const Camera& Board() const { return manager->BoardCamera(); }
    float Size() const { return Board().Size(); }
    Vec2 Position() const { return Vec2(Board().transform().Position()); }
    void Shake(CameraShake shake) { container.Signals().Fire(RequestCameraShakeSignal{shake}); }

    struct Swing {
        float Place = 0;
        float Size = 0;
    };
    // The greatest distance of the camera's place and size from the usual view during `time`.
    Swing Watch(Seconds time)
    {
        Swing widest;
        for (; time > 0s; time -= 10ms) {
            Frame::Run(10ms);
            widest.Place = std::max(widest.Place, glm::length(Position()));
            widest.Size = std::max(widest.Size, std::abs(Size() - manager->OrthographicSize()));
        }
        return widest;
    }
};

TEST_F(CameraTest, ShowsTheWidestBoardOnEveryScreen)
{
    const struct {
        int width, height;
        float size;
    } cases[] = {
        {900,  1600, 9.0f   },
        {750,  1000, 9.0f   },
        {1080, 2340, 10.215f},
        {1000, 2400, 11.315f},
    };
    for (const auto& [width, height, size] : cases) {
        SCOPED_TRACE(height);
        Screen::Resize(width, height);
        Frame::Run(16ms);
        EXPECT_NEAR(Size(), size, 0.001f);
        EXPECT_NEAR(Camera::Seeing(ObjectLayer::UI)->Size(), size, 0.001f);
        EXPECT_GT(Board().View().Size().x, 9);
    }
}

TEST_F(CameraTest, ShakesAndComesToRest)
{
    Shake(CameraShake::TntTntPop);
    const Swing strong = Watch(0.5s);
    EXPECT_GT(strong.Place, 0.1f);
    EXPECT_GT(strong.Size, 0.1f);
    EXPECT_EQ(Position(), Vec2(0));
    EXPECT_EQ(Size(), 9);

    // A short shake during a long one has no effect, and a long shake that replaces a running one has half
    // its usual strength.
    Shake(CameraShake::Cutter);
    Watch(0.1s);
    Shake(CameraShake::TntTntPop);
    EXPECT_LT(Watch(1.3s).Place, 0.16f);
    Watch(0.2s);
    Shake(CameraShake::HelibombHit);
    Shake(CameraShake::TntTntPop);
    EXPECT_LT(Watch(0.5s).Place, 0.21f);
}

TEST_F(CameraTest, ZoomsToAPlaceWhileExplosionsOnlyShakeIt)
{
    const Task<> in = manager->ZoomIn(CameraZoom::Discoballs, {2, 1});
    Watch(1.3s);
    EXPECT_TRUE(in.IsFinished());
    EXPECT_NEAR(Size(), 9 * 0.94f, 0.001f);
    EXPECT_NEAR(Position().x, 2 * 0.06f, 0.001f);

    Shake(CameraShake::TntPop);
    Frame::Run(50ms);
    EXPECT_NEAR(Size(), 9 * 0.94f, 0.001f);

    // A shake that begins while the camera is moving doesn't stop it there.
    Launch(manager->ZoomBack(CameraZoom::Discoballs));
    Frame::Run(50ms);
    Shake(CameraShake::DiscoDiscoPop);
    Watch(0.8s);
    EXPECT_EQ(Size(), 9);
    EXPECT_EQ(Position(), Vec2(0));

    // A shake that began before a zoom doesn't keep the camera at its old size.
    Shake(CameraShake::Cutter);
    Frame::Run(50ms);
    Launch(manager->ZoomIn(CameraZoom::Hammer));
    Watch(1.6s);
    EXPECT_NEAR(Size(), 9 * 1.05f, 0.001f);
}

// Happens when the last move wins the level while the camera still zooms out for the end-game offer.
TEST_F(CameraTest, StaysWhereAShorterZoomHasEnded)
{
    Launch(manager->ZoomIn(CameraZoom::OutOfMoves));
    Watch(0.2s);
    Launch(manager->ZoomBack(CameraZoom::OutOfMoves));
    Watch(1.1s);
    EXPECT_EQ(Watch(0.5s).Size, 0);
}

// The offer's counters have their place above the goals only in that view.
TEST_F(CameraTest, KeepsItsZoomInAWindowOfAnotherSize)
{
    Launch(manager->ZoomIn(CameraZoom::OutOfMoves));
    Watch(0.5s);
    Screen::Resize(1000, 2400);
    Watch(1s);
    EXPECT_NEAR(Size(), 11.315f * 1.1f, 0.001f);
    Screen::Resize(900, 1600);
    Launch(manager->ZoomBack(CameraZoom::OutOfMoves));
    Watch(1.1s);
    EXPECT_EQ(Size(), 9);
}

TEST_F(CameraTest, DrawsBackWhenTheLevelIsOver)
{
    manager->Reset();
    const Task<> enter = manager->PlayEnterAnimations();
    EXPECT_NEAR(Size(), 9.8f, 0.001f);
    Watch(1s);
    EXPECT_TRUE(enter.IsFinished());
    EXPECT_EQ(Size(), 9);

    // The final zoom waits until a running zoom has been taken back.
    Launch(manager->ZoomIn(CameraZoom::OutOfMoves));
    manager->PlayExitAnimations();
    Watch(2s);
    EXPECT_NEAR(Size(), 9.9f, 0.001f);
    Launch(manager->ZoomBack(CameraZoom::OutOfMoves));
    Watch(2.1s);
    EXPECT_NEAR(Size(), 9.8f, 0.001f);
    Shake(CameraShake::TntTntPop);
    EXPECT_EQ(Watch(0.2s).Place, 0);
}

TEST_F(CameraTest, ForgetsTheLastLevelsZooms)
{
    Launch(manager->ZoomIn(CameraZoom::Hammer, {3, 3}));
    Launch(manager->ZoomBack(CameraZoom::Hammer));
    Frame::Run(50ms);
    manager->Reset();
    EXPECT_EQ(Position(), Vec2(0));
    Launch(manager->PlayEnterAnimations());
    Watch(1s);
    EXPECT_EQ(Size(), 9);

    manager->PlayExitAnimations();
    Watch(1.1s);
    EXPECT_NEAR(Size(), 9.8f, 0.001f);
}

} // namespace
} // namespace game

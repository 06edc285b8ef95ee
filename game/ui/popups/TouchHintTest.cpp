/*
 * Checks that a touch during the fade in ends the wait and leaves the label transparent.
 */
#include "ui/popups/TouchHint.h"

#include "engine/scene/Template.h"
#include "engine/text/Label.h"
#include "testing/TestPopups.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace game {
namespace {

TEST(TouchHint, StaysAwayWhenItWasTouchedWhileItCame)
{
    TestPopups it({});
    struct : AssetSource {
        void* FindAsset(TypeTag, std::string_view) override { return nullptr; }
    } noAssets;
    const Template source(
        "hint", nlohmann::ordered_json::parse(R"({"Label": {}, "TouchHint": {"label": ""}})"), noAssets);
    auto& hint = source.Make<TouchHint>(it.scene);
    const Task<> touched = hint.WaitForTouch("tap_to_claim");
    it.Wait(0.1s);
    hint.Touch();
    // By then 0.7s have passed since the text began to come. A fade in of 0.45s that was still
    // running would have brought the alpha to 1.
    it.Wait(0.6s);
    EXPECT_TRUE(touched.IsFinished());
    EXPECT_EQ(hint.object().Get<Label>().Tint().A, 0);
    it.log.Take();
}

} // namespace
} // namespace game

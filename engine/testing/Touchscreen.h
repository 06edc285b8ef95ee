#pragma once

#include "engine/Frame.h"
#include "engine/graphics/Screen.h"
#include "engine/input/InputQueue.h"
#include "engine/scene/Template.h"
#include "engine/ui/EventSystem.h"

#include <nlohmann/json.hpp>

namespace engine::testing {

// A screen of 200 x 100 pixels with a canvas of as many units, and fingers to touch it. Each press, move and
// release takes a frame.
struct Touchscreen {
    Touchscreen()
    {
        Screen::Resize(200, 100);
        canvas = &MakeTemplate(R"({"Canvas": {"reference": [200, 100]}})", nullptr).Get<Canvas>();
    }
    ~Touchscreen()
    {
        InputQueue::LetGo();
        Frame::Run(16ms);
    }

    // The template must not name assets.
    Object& MakeTemplate(const char* content, Transform* parent)
    {
        struct : AssetSource {
            void* FindAsset(TypeTag, std::string_view) override { return nullptr; }
        } noAssets;
        return Template("part", nlohmann::ordered_json::parse(content), noAssets).Make(container, parent);
    }
    Object& Make(const char* content) { return MakeTemplate(content, &canvas->transform()); }

    void Press(int finger, Vec2 position)
    {
        InputQueue::Press(finger, position);
        Frame::Run(16ms);
    }
    void Move(int finger, Vec2 position)
    {
        InputQueue::Move(finger, position);
        Frame::Run(16ms);
    }
    void Release(int finger)
    {
        InputQueue::Release(finger);
        Frame::Run(16ms);
    }
    void Tap(Vec2 position)
    {
        Press(1, position);
        Release(1);
    }
    static void Wait(Seconds time)
    {
        for (; time > 0s; time -= 16ms)
            Frame::Run(16ms);
    }

    Container container;
    EventSystem& events = container.Add<EventSystem>();
    Canvas* canvas;
};

} // namespace engine::testing

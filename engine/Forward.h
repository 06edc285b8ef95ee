#pragma once

#include <chrono>

// The engine's classes by name, for headers that only refer to them. Game code writes them unqualified;
// declared inside its own namespace they would be other types.
namespace engine {

class Animator;
class BundleStore;
class Button;
class Camera;
class Canvas;
class CanvasGroup;
class Clock;
class Component;
class Container;
class Database;
class Device;
class EventSystem;
class Font;
class Graphic;
class HttpClient;
class Image;
class Label;
class LayoutGroup;
class Lifecycle;
class LineRenderer;
class Localization;
class LogFiles;
class Notifications;
class Object;
class ParticleGraphic;
class ParticleSystem;
class PointerEvent;
class RectTransform;
class Renderer;
class ScrollView;
class SignalBus;
class Skeleton;
class Slider;
class Sound;
class Sprite;
class SpriteMask;
class SpriteRenderer;
class Template;
class TextInput;
class Toggle;
class TrailRenderer;
class Transform;
class Tween;
class WorldLabel;
struct Folders;

} // namespace engine

namespace game {

using namespace engine;
using namespace std::chrono_literals;

} // namespace game

#include "devtools/DeveloperTools.h"

#include "devtools/FPSDestabilizer.h"
#include "devtools/MonkeyTester.h"
#include "engine/Container.h"
#include "engine/input/Input.h"

namespace game {

void DeveloperKeys::Tick()
{
    if (Input::IsPressed(Key::F9))
        _monkeyTester.SetEnabled(!_monkeyTester.IsEnabled());
    if (Input::IsPressed(Key::F10) && _fpsDestabilizer != nullptr)
        _fpsDestabilizer->SetActive(!_fpsDestabilizer->IsActive());
}

void AddDeveloperTools(Container& level)
{
    level.Add<MonkeyTester>();
    level.Add<DeveloperKeys>();
}

} // namespace game

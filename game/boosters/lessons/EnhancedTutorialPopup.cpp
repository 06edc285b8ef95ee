#include "boosters/lessons/EnhancedTutorialPopup.h"

#include "board/level/LevelSignals.h"
#include "engine/Frame.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

namespace game {

REGISTER_COMPONENT(EnhancedTutorialPopup, Popup);

Task<> EnhancedTutorialPopup::OnPopulated()
{
    _playButton.Clicked.Add(this, &EnhancedTutorialPopup::OnPlayClicked);
    return {};
}

Task<> EnhancedTutorialPopup::OnPreShow()
{
    // A move may still be under way: the popup closes if it was the last one or wins the level.
    _bus.Subscribe<LastMoveSpentSignal>(this, &EnhancedTutorialPopup::OnPlayClicked);
    _bus.Subscribe<LevelWonSignal>(this, &EnhancedTutorialPopup::OnPlayClicked);
    for (CanvasGroup* const picture : _pictures)
        picture->SetAlpha(0);
    _playButton.object().SetActive(_data.IsFromLevelStart);
    _touchHint.SetActive(!_data.IsFromLevelStart);
    // The hint is on the sheet, so that a touch there has to close the popup as one beside it does.
    _sheet.SetTouchTarget(_data.IsFromLevelStart);
    return {};
}

Task<> EnhancedTutorialPopup::ShowPictures()
{
    for (CanvasGroup* const picture : _pictures) {
        picture->FadeTo(1, 0.2s);
        co_await Delay(100ms);
    }
}

} // namespace game

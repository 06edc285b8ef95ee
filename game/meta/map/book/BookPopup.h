#pragma once

#include "engine/animation/Skeleton.h"
#include "ui/popups/Popup.h"

#include <functional>

namespace game {

class AssetBundleManager;
class AudioManager;
class BookPopupItemWidget;
class EpisodeContentManager;
class EpisodeProgress;

struct BookPopupData {
    // A city has just been finished: the headquarters flies on to the next one. The book closes by itself
    // then.
    bool Animate = false;
    std::function<void()> OnCompleted;
};

// An album with all cities of the game, from the bottom to the top. Its id is "book".
class BookPopup : public PopupWith<BookPopupData> {
public:
    PopupAnimation InAnimation() const override { return &PopupAnimations::None; }
    Task<> RequestDismissOnBlockerTouch() override;

protected:
    Task<> OnPopulated() override;
    Task<> OnPreShow() override;
    void OnShown() override;

private:
    void Close() { Launch(Dismiss()); }
    // The headquarters' seat in the city with this index. For the index after the last city it is in the
    // heavens.
    const RectTransform& HQPlace(int index) const;
    Task<> LeadToNextEpisode();
    Task<> FlyHeadquarters(const RectTransform* target);

    AssetBundleManager& _assetBundleManager = inject;
    AudioManager& _audioManager = inject;
    EpisodeContentManager& _episodeContent = inject;
    EpisodeProgress& _episodeProgress = inject;
    Localization& _localization = inject;

    ScrollView& _scroll = field("scroll");
    // The heavens, the cities and the lower end of the book.
    LayoutGroup& _pages = field("pages");
    const Template& _item = field("item");
    // Place of the headquarters after the last city.
    RectTransform& _heavensSeat = field("heavensSeat");
    Skeleton& _hq = field("hq");
    Button& _exitButton = field("exitButton");

    std::vector<BookPopupItemWidget*> _widgets;
    // Index of the player's city, or one more after the last city.
    int _current = 0;
};

} // namespace game

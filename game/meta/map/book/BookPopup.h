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
    // The middle of the page of the city with this index, and the headquarters' place there. The index after
    // the last city stands for the heavens.
    Vec2 PagePlace(int index) const;
    const Transform& HQPlace(int index) const;
    Task<> LeadToNextEpisode();
    Task<> FlyHeadquarters(const Transform& target);

    AssetBundleManager& _assetBundleManager = inject;
    AudioManager& _audioManager = inject;
    EpisodeContentManager& _episodeContent = inject;
    EpisodeProgress& _episodeProgress = inject;
    Localization& _localization = inject;

    ScrollView& _scroll = field("scroll");
    // The heavens, the cities and the lower end of the book.
    LayoutGroup& _pages = field("pages");
    const Template& _item = field("item");
    RectTransform& _heavens = field("heavens");
    // Comes when the last city is finished, and the headquarters sits on it from then on.
    Transform& _heavensSeat = field("heavensSeat");
    Skeleton& _hq = field("hq");
    Button& _exitButton = field("exitButton");

    std::vector<BookPopupItemWidget*> _widgets;
    // Index of the player's city, or one more after the last city.
    int _current = 0;
    // The same when the book opens. The headquarters flies from there to the player's city.
    int _shown = 0;
};

} // namespace game

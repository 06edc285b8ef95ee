#pragma once

#include "economy/shop/ProductCard.h"
#include "economy/shop/ShopRequestData.h"
#include "ui/popups/PopupWithDynamicHud.h"

namespace game {

class AudioManager;
class IAPManager;
class IAPProductProvider;
struct ShopProductData;

// The shop: a card for each product. It begins with the few that fit best, all others are a touch away.
class ShopPopup : public PopupWith<ShopRequestData, PopupWithDynamicHud> {
public:
    PopupProperties Properties() const override { return {.BlockerAlpha = 0.9f}; }
    PopupAnimation InAnimation() const override { return &PopupAnimations::None; }
    void CheckContent(ContentCheck& check) override;

private:
    using Cards = std::vector<ProductCard*>;

    Task<> OnPopulated() override;
    Task<> OnPreShow() override;
    void OnDismissed() override;
    DynamicHudData SetupDynamicHudData() override;

    enum class Offers { Limited, All };
    void UpdateView(Offers offers);
    // The first of so many neighbours that are to be shown: it covers what the player needs, and is no
    // smaller than what he has bought before.
    std::size_t FindFirst(const Cards& cards, std::size_t count) const;
    void RefreshPrices();

    void OnExitClicked() { Launch(Dismiss()); }
    void OnMoreOffersClicked() { UpdateView(Offers::All); }
    Task<> Purchase(std::string skuId);
    void OnProductPurchased(const ShopProductData& product);

    AudioManager& _audioManager = inject;
    IAPManager& _iapManager = inject;
    IAPProductProvider& _iapProvider = inject;

    Button& _exitButton = field("exitButton");
    Button& _moreOffersButton = field("moreOffersButton");
    ScrollView& _scrollView = field("scrollView");
    LayoutGroup& _bundlesLayout = field("bundles");
    LayoutGroup& _coinsLayout = field("coins");
    Template& _bundleCard = field("bundleCard");
    Template& _coinCard = field("coinCard");
    // For each product of the shop's table, in its order.
    std::vector<ProductPicture> _pictures = field("pictures");
    KeyOf<Sound> _openSound = field("openSound", "");

    Cards _bundleCards, _coinCards;
    std::string _requestedPurchaseSkuId;
    Seconds _openTime{0};
};

} // namespace game

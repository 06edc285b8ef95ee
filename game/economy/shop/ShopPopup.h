#pragma once

#include "economy/shop/ProductCard.h"
#include "economy/shop/ShopRequestData.h"
#include "ui/popups/PopupWithDynamicHud.h"

namespace game {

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
    // The index of the first card to show if only `count` neighbours are shown. Its pack covers the missing
    // coins and isn't smaller than the largest that the player has bought.
    std::size_t FindFirst(const Cards& cards, std::size_t count) const;
    void RefreshPrices();

    void OnExitClicked() { Launch(Dismiss()); }
    void OnMoreOffersClicked();
    Task<> Purchase(std::string skuId);
    void OnProductPurchased(const ShopProductData& product);

    IAPManager& _iapManager = inject;
    IAPProductProvider& _iapProvider = inject;

    Button& _exitButton = field("exitButton");
    Button& _moreOffersButton = field("moreOffersButton");
    ScrollView& _scrollView = field("scrollView");
    LayoutGroup& _bundlesLayout = field("bundles");
    LayoutGroup& _coinsLayout = field("coins");
    Template& _bundleCard = field("bundleCard");
    Template& _coinCard = field("coinCard");
    // One per product, in the order of the shop's table.
    std::vector<ProductPicture> _pictures = field("pictures");

    Cards _bundleCards, _coinCards;
    std::string _requestedPurchaseSkuId;
    Seconds _openTime{0};
};

} // namespace game

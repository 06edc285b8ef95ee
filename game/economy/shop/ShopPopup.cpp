/*
 * Builds a card for each shop product and shows a few of them at first, chosen by the coins the
 * player needs or last bought. A tap on a card starts a purchase through the IAPManager, whose
 * ProductPurchased event closes the popup if it names the requested product. The cards are made
 * once in OnPopulated(), while OnPreShow() resets the request, the prices and the view. Closing
 * the popup reports how it was used.
 */
#include "economy/shop/ShopPopup.h"

#include "economy/shop/IAPManager.h"
#include "economy/shop/IAPProductProvider.h"
#include "economy/shop/ShopSignals.h"
#include "engine/Time.h"
#include "engine/assets/BundleStore.h"
#include "engine/assets/ContentCheck.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <utility>

namespace game {

REGISTER_COMPONENT(ShopPopup, Popup);

namespace {

// Number of cards shown at first.
constexpr std::size_t LimitedBundles = 2;
constexpr std::size_t LimitedCoinPacks = 3;

} // namespace

void ShopPopup::CheckContent(ContentCheck& check)
{
    const auto* const products = check.Find<TextAsset>("shop_products_default");
    if (products != nullptr && ParseJson(products->Text).size() > _pictures.size())
        check.Refuse("there are more products than pictures for them");
}

Task<> ShopPopup::OnPopulated()
{
    _exitButton.Clicked.Add(this, &ShopPopup::OnExitClicked);
    _moreOffersButton.Clicked.Add(this, &ShopPopup::OnMoreOffersClicked);
    std::size_t number = 0;
    for (const ShopProductWrapper& product : _iapManager.ShopProducts()) {
        const bool isBundle = product.ProductData.IsBundle();
        LayoutGroup& layout = isBundle ? _bundlesLayout : _coinsLayout;
        auto& card =
            (isBundle ? _bundleCard : _coinCard).Make<ProductCard>(object().container(), &layout.transform());
        // The table may be newer than this popup.
        card.Initialize(product, _pictures.at(std::min(number++, _pictures.size() - 1)));
        card.PurchaseButton().Clicked.Add([this, &card] { Launch(Purchase(card.SkuId())); });
        (isBundle ? _bundleCards : _coinCards).push_back(&card);
    }
    return {};
}

DynamicHudData ShopPopup::SetupDynamicHudData()
{
    DynamicHudData data = PopupWithDynamicHud::SetupDynamicHudData();
    data.CoinWidgetInteractable = data.EnergyWidgetInteractable = data.MoneyWidgetInteractable = false;
    return data;
}

Task<> ShopPopup::OnPreShow()
{
    // A request left from an earlier showing could otherwise close the shop when its purchase
    // arrives.
    _requestedPurchaseSkuId.clear();
    _iapManager.ProductPurchased.Add(this, &ShopPopup::OnProductPurchased);
    _iapManager.PurchasingInitialized.Add(this, &ShopPopup::RefreshPrices);
    _iapManager.OnShopOpened();
    RefreshPrices();
    UpdateView(Offers::Limited);
    _openTime = Time::Now();
    return {};
}

// The cards move, so that a second tap might buy something.
void ShopPopup::OnMoreOffersClicked()
{
    UpdateView(Offers::All);
    PauseAnswers();
}

void ShopPopup::UpdateView(Offers offers)
{
    const bool isLimited = offers == Offers::Limited;
    const auto show = [&](const Cards& cards, std::size_t count) {
        if (!isLimited)
            count = cards.size();
        const std::size_t first = isLimited ? FindFirst(cards, count) : 0;
        // Shows count cards from first on. Testing i >= first beforehand matters, because i -
        // first is unsigned and would wrap around.
        for (std::size_t i = 0; i < cards.size(); ++i)
            cards[i]->object().SetActive(i >= first && i - first < count);
    };
    show(_bundleCards, LimitedBundles);
    show(_coinCards, LimitedCoinPacks);
    // Players who have bought something before see the large bundles first.
    _bundlesLayout.SetReversed(_iapProvider.HasPurchasedAnyItem());
    _moreOffersButton.object().SetActive(isLimited);

    _scrollView.SetVertical(!isLimited);
    // Without this, a scroll still in motion could carry the content away from the position set
    // next.
    _scrollView.StopMoving();
    _scrollView.Content().SetAnchoredPosition(Vec2(0));
}

std::size_t ShopPopup::FindFirst(const Cards& cards, std::size_t count) const
{
    // Starts at the first card with enough coins, which is the smallest such pack if the cards
    // ascend. Take packs of 100, 500, 1000, 2500 and 5000 coins and a count of 3. If 400 are
    // wanted, the result is 1, and the cards 1 to 3 are shown. If 5000 are wanted, the match at 4
    // is lowered to 2, so that three cards still fit. The same limit applies if no pack is large
    // enough.
    const int wanted = std::max(_data.CoinNeeded, _iapProvider.LastPurchasedCoinAmount());
    const auto fitting =
        std::ranges::find_if(cards, [&](const ProductCard* card) { return card->CoinAmount() >= wanted; });
    const std::size_t last = cards.size() - std::min(count, cards.size());
    return std::min(static_cast<std::size_t>(fitting - cards.begin()), last);
}

void ShopPopup::RefreshPrices()
{
    for (const Cards& cards : {_bundleCards, _coinCards})
        for (ProductCard* const card : cards)
            card->RefreshPrice();
}

Task<> ShopPopup::Purchase(std::string skuId)
{
    // Set before the wait, because the purchase may be announced before BuyProductId() returns.
    // After a failure it is cleared, so that a late purchase of the same product doesn't close the
    // shop.
    _requestedPurchaseSkuId = skuId;
    if (!co_await _iapManager.BuyProductId(std::move(skuId), _data))
        _requestedPurchaseSkuId.clear();
}

// Purchases that arrive late, from an earlier session, leave the shop open.
void ShopPopup::OnProductPurchased(const ShopProductData& product)
{
    if (product.SkuId == _requestedPurchaseSkuId)
        Launch(Dismiss());
}

void ShopPopup::OnDismissed()
{
    _iapManager.OnShopDismissed();
    // The button for more offers is hidden once all cards are shown, so its state tells whether
    // the player asked for them.
    _bus.Fire(AnalyticsShopSignal{.TimeSpent = (Time::Now() - _openTime).count(),
                                  .Trigger = _data.DetailedShopOpenTrigger(),
                                  .MoreOffers = !_moreOffersButton.object().IsActive()});
}

} // namespace game

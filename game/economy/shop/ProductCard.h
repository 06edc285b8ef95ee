#pragma once

#include "economy/shop/IAPSerializer.h"
#include "engine/ui/RectTransform.h"

namespace game {

// How a product looks.
struct ProductPicture {
    Sprite* Picture = field("picture");
    // The background of the card. Null for that of the template.
    Sprite* Card = field("card");
};

// A card of the shop: a pack of coins with the button that buys it.
class ProductCard : public RectComponent {
public:
    // The product must outlive the card.
    virtual void Initialize(const ShopProductWrapper& product, const ProductPicture& picture);

    const std::string& SkuId() const { return _product->ProductData.SkuId; }
    int CoinAmount() const { return _product->ProductData.Coin; }
    Button& PurchaseButton() const { return _purchaseButton; }

    void RefreshPrice();

private:
    Localization& _localization = inject;

    Image& _card = field("card");
    Label& _coinText = field("coinText");
    Image& _coinImage = field("coinImage");
    Button& _purchaseButton = field("purchaseButton");
    Label& _priceText = field("priceText");

    const ShopProductWrapper* _product = nullptr;
};

// Like "$4.99", or "SEK 1,234.50" for currencies without a sign of their own.
std::string GetPriceText(double value, const std::string& currency, Localization& localization);

} // namespace game

/*
 * Fills a shop card with a product's coins, pictures and price, and formats prices for the
 * player's language. The card keeps a pointer to the product rather than a copy, so RefreshPrice()
 * picks up a changed value or currency. Initialize() must come first, as RefreshPrice() follows
 * that pointer.
 */
#include "economy/shop/ProductCard.h"

#include "engine/text/Label.h"
#include "engine/text/Localization.h"
#include "engine/ui/Image.h"

#include <cmath>

namespace game {

REGISTER_COMPONENT(ProductCard);

namespace {

std::string_view FindCurrencySign(std::string_view currency)
{
    static constexpr std::pair<std::string_view, std::string_view> signs[] = {
        {"CAD", "$"},
        {"CHF", "₣"},
        {"EUR", "€"},
        {"GBP", "£"},
        {"JPY", "¥"},
        {"PHP", "₱"},
        {"USD", "$"},
    };
    for (const auto& [code, sign] : signs)
        if (code == currency)
            return sign;
    // Empty for a currency that isn't listed. GetPriceText() then writes the code and a space
    // instead.
    return {};
}

} // namespace

std::string GetPriceText(double value, const std::string& currency, Localization& localization)
{
    const std::string_view sign = FindCurrencySign(currency);
    // Rounds, because a product such as 0.29 * 100 lies just below 29 and would be cut to 28. From
    // 1234.5 come 123450 cents, split into 1234 and 50.
    const long long cents = std::llround(value * 100);
    const std::string whole = localization.ToText(cents / 100);
    // A point between thousands means a decimal comma.
    const char point = localization.ToText(1000).find('.') != std::string::npos ? ',' : '.';
    return fmt::format("{}{}{}{:02}", sign.empty() ? currency + " " : std::string(sign), whole, point,
                       cents % 100);
}

void ProductCard::Initialize(const ShopProductWrapper& product, const ProductPicture& picture)
{
    _product = &product;
    object().SetName(product.ProductData.SkuId);
    _coinText.SetText("<sprite=0> " + _localization.ToText(product.ProductData.Coin));
    _coinImage.SetSprite(picture.Picture);
    if (picture.Card != nullptr)
        _card.SetSprite(picture.Card);
    RefreshPrice();
}

void ProductCard::RefreshPrice()
{
    _priceText.SetText(GetPriceText(_product->Value, _product->Currency, _localization));
}

} // namespace game

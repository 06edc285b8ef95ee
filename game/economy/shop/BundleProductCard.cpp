#include "economy/shop/ProductCard.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"

namespace game {

// A bundle, which has more than coins in it: energy, boosters for the start of levels that cost nothing for
// some hours, and some of each booster that is used in levels.
class BundleProductCard : public ProductCard {
public:
    void Initialize(const ShopProductWrapper& product, const ProductPicture& picture) override
    {
        ProductCard::Initialize(product, picture);
        const ShopProductData& bundle = product.ProductData;
        _productName.SetText(bundle.Name);
        _energyAmount.SetText(fmt::to_string(bundle.Energy));
        _preLevelBoosterAmount.SetText(fmt::format("{}h", bundle.UnlimitedRocket));
        for (Label* const amount : _inGameBoosterAmounts)
            amount->SetText(fmt::format("{}x", bundle.BoosterButcher));
        _mostPopular.SetActive(bundle.Tag == ShopBundleProductTag::MostPopular);
        _bestValue.SetActive(bundle.Tag == ShopBundleProductTag::BestValue);

        const bool hasOnlyBoosters = bundle.Layout == BundleLayout::InGameBoosterOnly;
        _everything.SetActive(!hasOnlyBoosters);
        _inGameBoosters.SetActive(hasOnlyBoosters);
    }

private:
    Label& _productName = field("productName");
    Label& _energyAmount = field("energyAmount");
    Label& _preLevelBoosterAmount = field("preLevelBoosterAmount");
    std::vector<Label*> _inGameBoosterAmounts = field("inGameBoosterAmounts");
    Object& _mostPopular = field("mostPopular");
    Object& _bestValue = field("bestValue");
    // The bundle's layout decides which one is shown.
    Object& _everything = field("everything");
    Object& _inGameBoosters = field("inGameBoosters");
};

REGISTER_COMPONENT(BundleProductCard, ProductCard);

} // namespace game

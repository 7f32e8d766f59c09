namespace Corvane;

/// <summary>The shop pages with the buildings and animals whose prices <see cref="DeficitCalculator"/> adds up.</summary>
public class DeficitCalculatorData : GameItemSingleton<DeficitCalculatorData>
{
    public Variant<ShopPageData>[] productionShopPages = [];
    public Variant<ShopPageData>[] animalsShopPages = [];
}

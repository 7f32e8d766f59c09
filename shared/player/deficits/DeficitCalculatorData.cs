namespace Corvane;

/// <summary>The shop pages whose offers <see cref="DeficitCalculator"/> includes.</summary>
public class DeficitCalculatorData : GameItemSingleton<DeficitCalculatorData>
{
    public Variant<ShopPageData>[] productionShopPages = [];
    public Variant<ShopPageData>[] animalsShopPages = [];
}

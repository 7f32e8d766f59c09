namespace Corvane;

/// <summary>The shop pages whose offers <see cref="DeficitCalculator"/> counts as the player's next purchases.</summary>
public class DeficitCalculatorData : GameItemSingleton<DeficitCalculatorData>
{
    public Variant<ShopPageData>[] productionShopPages = [];
    public Variant<ShopPageData>[] animalsShopPages = [];
}

namespace Corvane;

/// <summary>The shop pages whose offers count towards what the player still has to pay for.</summary>
public class DeficitCalculatorData : GameItemSingleton<DeficitCalculatorData>
{
    public Variant<ShopPageData>[] productionShopPages = [];
    public Variant<ShopPageData>[] animalsShopPages = [];
}

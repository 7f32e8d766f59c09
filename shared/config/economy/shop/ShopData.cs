namespace Corvane;

/// <summary>The shop's pages.</summary>
public class ShopData : GameItemSingleton<ShopData>
{
    /// <summary>In the order of their tabs.</summary>
    public ShopPageData[] pages = [];

    /// <summary>One of the pages: the decorations.</summary>
    public ShopPageData decorPage = null!;
}

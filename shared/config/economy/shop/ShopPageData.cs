namespace Corvane;

/// <summary>A page of the shop, or a page of pages.</summary>
public class ShopPageData : GameItemContainer<ShopItemData>
{
    /// <summary>The page with the highest weight opens first.</summary>
    public float showWeight;

    /// <summary>Belongs to the city's part of the shop.</summary>
    public bool isCity;

    /// <summary>Sells city slots.</summary>
    public bool isSlot;

    public int levelRequired;
    public ShopPageData[] pages = [];

    /// <summary>The tab's picture while the page is open.</summary>
    public Icon activeIcon = new();
}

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

    ShopItemData[]? _availableElements;

    /// <summary>What the page shows: all but what no player can reach.</summary>
    /// <remarks>Worked out once, for the player who asks first.</remarks>
    public ShopItemData[] availableElements => _availableElements ??= [.. elements.Where(element => !element.IsHidden)];

    public bool HasItem<T>(Func<T, bool> predicate) where T : class => availableElements.OfType<T>().Any(predicate);
}

namespace Corvane;

/// <summary>A page of the shop. Either it contains offers or it is divided into subpages.</summary>
public class ShopPageData : GameItemContainer<ShopItemData>
{
    /// <summary>The priority of the page when the shop chooses which one to open first. The highest wins, but pages with new offers come first.</summary>
    public float showWeight;

    // At present, all pages sell things for the farm, so the following two are always false.

    /// <summary>Whether the page offers buildings and decorations of the town instead of the farm.</summary>
    public bool isCity;

    /// <summary>Whether the page offers building lots in the town.</summary>
    public bool isSlot;

    /// <summary>The player level from which the shop shows the page's tab.</summary>
    public int levelRequired;

    /// <summary>The subpages. Empty if the page itself contains the offers.</summary>
    public ShopPageData[] pages = [];

    /// <summary>The icon of the page's tab while the page is open.</summary>
    public Icon activeIcon = new();

    ShopItemData[]? _availableElements;

    /// <summary>The offers of the page, without those that require a level above the highest one.</summary>
    /// <remarks>Determined once for all players, so experiments must not change which offers these are.</remarks>
    public ShopItemData[] availableElements => _availableElements ??= [.. elements.Where(element => !element.IsHidden)];

    public bool HasItem<T>(Func<T, bool> predicate) where T : class => availableElements.OfType<T>().Any(predicate);
}

namespace Corvane;

/// <summary>A page of the shop. Either it contains offers or it is divided into subpages.</summary>
public class ShopPageData : GameItemContainer<ShopItemData>
{
    /// <summary>The priority of the page when the shop chooses which one to open first. The highest wins, but pages with new offers come first.</summary>
    public float showWeight;

    /// <summary>Whether the page offers buildings and decorations of the town instead of the farm.</summary>
    public bool isCity;

    /// <summary>Whether the page offers building lots in the town.</summary>
    public bool isSlot;

    public int levelRequired;
    public ShopPageData[] pages = [];

    /// <summary>The icon of the page's tab while the page is open.</summary>
    public Icon activeIcon = new();

    ShopItemData[]? _availableElements;

    /// <summary>The offers of the page, without those that no player can unlock.</summary>
    /// <remarks>The list is cached for all players. Which offers it contains depends on the experiments of the first player who needs it.</remarks>
    public ShopItemData[] availableElements => _availableElements ??= [.. elements.Where(element => !element.IsHidden)];

    public bool HasItem<T>(Func<T, bool> predicate) where T : class => availableElements.OfType<T>().Any(predicate);
}

using Corvane.Modules;

namespace Corvane;

/// <summary>The pages of the shop. Each has a tab, and either contains offers or is divided into subpages.</summary>
public class ShopData : GameItemSingleton<ShopData>
{
    /// <summary>The pages, in the order of their tabs.</summary>
    public ShopPageData[] pages = [];

    /// <summary>The page with decorations. It is also one of the <see cref="pages"/>.</summary>
    public ShopPageData decorPage = null!;

    /// <summary>All pages and subpages that contain offers, with the index of their tab. The second index is -1 if the page isn't a subpage.</summary>
    IEnumerable<(ShopPageData Page, int Index, int SubIndex)> PagesWithOffers =>
        pages.SelectMany((page, index) => page.pages.Length == 0
            ? [(page, index, -1)]
            : page.pages.Select((subpage, subIndex) => (subpage, index, subIndex)));

    /// <summary>Returns the page or subpage that contains a certain offer. If there is none, returns null, and both indices are -1.</summary>
    /// <param name="predicate">Returns whether an offer is the wanted one.</param>
    /// <param name="pageIndex">The index of the page's tab.</param>
    /// <param name="subIndex">The index of the subpage, or -1 if the page has no subpages.</param>
    public ShopPageData? GetPageWithItem<T>(Func<T, bool> predicate, out int pageIndex, out int subIndex) where T : class
    {
        foreach (var found in PagesWithOffers)
            if (found.Page.HasItem(predicate))
            {
                pageIndex = found.Index;
                subIndex = found.SubIndex;
                return found.Page;
            }
        pageIndex = subIndex = -1;
        return null;
    }

    /// <summary>Returns the page and subpage that sell a decoration. If none does, returns the <see cref="decorPage"/>, which also lists stored ones.</summary>
    public (int Index, int SubIndex) FindDecorPage(PlayerEntityData decoration)
    {
        GetPageWithItem<ShopEntityItemData>(offer => decoration.Equals(offer.EntityData), out int index, out int subIndex);
        return index >= 0 ? (index, subIndex) : (Array.IndexOf(pages, decorPage), -1);
    }

    /// <summary>Returns the index of the tab that the shop opens first, or -1 if no tab has available offers.</summary>
    public int GetPageForOpen()
    {
        // Sorted from the worst tab to the best. New offers count more than the weight. Equal tabs keep their order, so the last of them wins.
        var tabs =
            from index in Enumerable.Range(0, pages.Length)
            let page = pages[index]
            where Inventory.InstanceReadonly.level >= page.levelRequired
            let hasNews = Variables.InstanceReadonly.CountUnseenNotifies(page) > 0
            where hasNews || page.availableElements.Any(CanBuy)
            orderby hasNews, page.showWeight
            select index;
        return tabs.LastOrDefault(-1);
    }

    /// <summary>Returns the shop's offer for a farm object, or null if the shop doesn't show it.</summary>
    public IShopEntityItem? GetAvailableItem(PlayerEntityData entity) => FindOffer(entity, page => page.availableElements);

    /// <summary>Whether the shop offers another copy of the object now. Checks neither the price nor the level that the page itself requires.</summary>
    public bool IsOnSale(PlayerEntityData entity) => GetAvailableItem(entity) is IShopItem offer && CanBuy(offer);

    /// <summary>Whether the shop contains the object, even if its offer is hidden.</summary>
    public bool IsInShop(PlayerEntityData entity) => FindOffer(entity, page => page.elements) != null;

    /// <summary>Whether the player meets all requirements of an offer. Doesn't check if the player can pay the price.</summary>
    static bool CanBuy(IShopItem offer) => offer.GetRequirement() is null;

    /// <summary>Returns the first offer for a farm object. Subpages aren't searched, so such offers belong on undivided pages.</summary>
    ShopEntityItemData? FindOffer(PlayerEntityData entity, Func<ShopPageData, ShopItemData[]> getOffers) =>
        pages.SelectMany(getOffers).OfType<ShopEntityItemData>().FirstOrDefault(offer => entity.Equals(offer.EntityData));
}

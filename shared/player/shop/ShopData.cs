using Corvane.Modules;

namespace Corvane;

/// <summary>The pages of the shop.</summary>
public class ShopData : GameItemSingleton<ShopData>
{
    /// <summary>The pages, in the order of their tabs.</summary>
    public ShopPageData[] pages = [];

    /// <summary>The page with decorations. It is also one of the <see cref="pages"/>.</summary>
    public ShopPageData decorPage = null!;

    /// <summary>Returns the page or subpage that contains a certain offer, or null if there is none.</summary>
    /// <param name="predicate">Returns whether an offer is the wanted one.</param>
    /// <param name="pageIndex">The index of the page's tab, or -1 if the offer wasn't found.</param>
    /// <param name="subIndex">The index of the subpage, or -1 if the offer isn't on a subpage.</param>
    public ShopPageData? GetPageWithItem<T>(Func<T, bool> predicate, out int pageIndex, out int subIndex) where T : class
    {
        subIndex = -1;
        for (pageIndex = 0; pageIndex < pages.Length; pageIndex++)
        {
            var page = pages[pageIndex];
            if (page.pages.Length == 0)
            {
                if (page.HasItem(predicate))
                    return page;
                continue;
            }
            subIndex = Array.FindIndex(page.pages, below => below.HasItem(predicate));
            if (subIndex >= 0)
                return page.pages[subIndex];
        }
        pageIndex = -1;
        return null;
    }

    /// <summary>Returns the index of the tab that the shop opens first, or -1 if no tab has available offers.</summary>
    /// <remarks>Tabs with new offers come first, then those with a higher <see cref="ShopPageData.showWeight"/>. Among equal tabs, the last one wins.</remarks>
    public int GetPageForOpen()
    {
        int best = -1;
        (bool HasNews, float Weight) bestRank = default;
        for (int i = 0; i < pages.Length; i++)
        {
            var page = pages[i];
            if (Inventory.InstanceReadonly.level < page.levelRequired)
                continue;

            bool hasNews = Variables.InstanceReadonly.CountUnseenNotifies(page) > 0;
            if (!hasNews && !page.availableElements.Any(CanBuy))
                continue;
            var rank = (hasNews, page.showWeight);
            if (best >= 0 && rank.CompareTo(bestRank) < 0)
                continue;
            best = i;
            bestRank = rank;
        }
        return best;
    }

    /// <summary>Returns the shop's offer for an object, or null if the shop doesn't show it.</summary>
    public IShopEntityItem? GetAvailableItem(PlayerEntityData entity) =>
        pages.SelectMany(page => page.availableElements).OfType<IShopEntityItem>().FirstOrDefault(item => entity.Equals(item.EntityData));

    /// <summary>Whether the shop offers another copy of the object now. Checks neither the price nor the level that the page itself requires.</summary>
    public bool IsOnSale(PlayerEntityData entity) => GetAvailableItem(entity) is IShopItem offer && CanBuy(offer);

    /// <summary>Whether the player meets all requirements of an offer. Doesn't check if the player can pay the price.</summary>
    static bool CanBuy(IShopItem offer) => offer.GetRequirement() is null;

    /// <summary>Whether the shop contains the object, even if its offer is hidden.</summary>
    public bool IsInShop(PlayerEntityData entity) =>
        pages.SelectMany(page => page.elements).OfType<ShopEntityItemData>().Any(item => entity.Equals(item.EntityData));
}

using Corvane.Modules;

namespace Corvane;

/// <summary>The shop's pages.</summary>
public class ShopData : GameItemSingleton<ShopData>
{
    /// <summary>In the order of their tabs.</summary>
    public ShopPageData[] pages = [];

    /// <summary>One of the pages: the decorations.</summary>
    public ShopPageData decorPage = null!;

    /// <summary>The page that shows a certain entry, also on a page of its own below a page.</summary>
    /// <param name="predicate">Finds the entry.</param>
    /// <param name="pageIndex">The page's tab, or -1.</param>
    /// <param name="subIndex">The page below it, or -1.</param>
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

    /// <summary>The tab to open first: one with news if there is any, else one with something to buy, by their weights.</summary>
    public int GetPageForOpen()
    {
        int best = -1;
        float bestWeight = float.MinValue;
        bool bestHasNews = false;
        for (int i = 0; i < pages.Length; i++)
        {
            var page = pages[i];
            if (Inventory.InstanceReadonly.level < page.levelRequired)
                continue;

            bool hasNews = Variables.InstanceReadonly.CountUnseenNotifies(page) > 0;
            if (!hasNews && (bestHasNews || !page.availableElements.Any(element => !element.GetRequirement())))
                continue;
            if (hasNews == bestHasNews && page.showWeight < bestWeight)
                continue;
            (best, bestWeight, bestHasNews) = (i, page.showWeight, hasNews);
        }
        return best;
    }

    /// <summary>The offer of an entity, if the shop shows one.</summary>
    public IShopEntityItem? GetAvailableItem(PlayerEntityData entity) =>
        pages.SelectMany(page => page.availableElements).OfType<IShopEntityItem>().FirstOrDefault(item => entity.Equals(item.EntityData));

    /// <summary>Nothing but its price stands between the player and one more of the entity.</summary>
    public bool IsOnSale(PlayerEntityData entity) => GetAvailableItem(entity) is IShopItem offer && offer.GetRequirement() is null;

    /// <summary>The shop sells the entity, now or one day.</summary>
    public bool IsInShop(PlayerEntityData entity) =>
        pages.SelectMany(page => page.elements).OfType<ShopEntityItemData>().Any(item => entity.Equals(item.EntityData));
}

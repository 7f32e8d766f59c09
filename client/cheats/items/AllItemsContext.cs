using Corvane.Services;

namespace Cheats.Widgets;

/// <summary>Provides items, decorations, skins and avatars, by category, for a grid window of the console.</summary>
public sealed class AllItemsContext : ItemsWindowContext
{
    public const string SurpriseDecors = "Surprise Decors", FarmDecors = "FarmDecors", Avatars = "Avatars";

    const string All = "All";

    public AllItemsContext()
    {
        AddCategory(All, []);
        foreach (var items in CorvaneSharedLogic.All<ItemData>().GroupBy(item => item.category))
            AddToAll(items.Key.ToString(), items);
        AddToAll("Special", CorvaneSharedLogic.All<SpecialItemData>());
        AddToAll("Tickets", CorvaneSharedLogic.All<TicketData>());
        AddToAll("Skins", CorvaneSharedLogic.All<CitySlotSkinData>());
        AddToAll("BlastExpendables", CorvaneSharedLogic.All<BlastExpendableItemData>());
        AddToAll("PromoCurrency", CorvaneSharedLogic.All<EventCostItem>());
        AddToAll("Expedition", [.. CorvaneSharedLogic.All<ExpeditionPowerItem>(), .. CorvaneSharedLogic.All<ExpeditionCommonItemData>()]);
        AddToAll("Decors", CorvaneSharedLogic.All<DecorData>());
        AddCategory(SurpriseDecors, CorvaneSharedLogic.All<CitySurpriseDecorSlotData>().OrderBy(decor => decor.rarity));
        AddCategory(FarmDecors, CorvaneSharedLogic.All<DecorData>());
        AddCategory(Avatars, CorvaneSharedLogic.All<AvatarData>());
    }

    public Dictionary<GameItem, int> AmountByItem { get; } = [];

    void AddToAll(string category, IEnumerable<GameItem> items)
    {
        foreach (var item in AddCategory(category, items))
            AddItem(item, All);
    }
}

using Corvane.Services;

namespace Cheats.Widgets;

/// <summary>Lists everything that <see cref="DropItemsCheats"/> can give to the player, by category.</summary>
public sealed class AllItemsContext : ItemsWindowContext
{
    /// <summary>The titles of the categories in which the player gets single items. All other categories have a field for the amount.</summary>
    public const string SurpriseDecors = "Surprise Decors", FarmDecors = "FarmDecors", Avatars = "Avatars";

    public AllItemsContext()
    {
        var goods = CorvaneSharedLogic.All<ItemData>().GroupBy(item => item.category);
        (string Title, IEnumerable<GameItem> Items)[] withAmounts =
        [
            .. goods.Select(items => (items.Key.ToString(), items)),
            ("Special", CorvaneSharedLogic.All<SpecialItemData>()),
            ("Tickets", CorvaneSharedLogic.All<TicketData>()),
            ("Skins", CorvaneSharedLogic.All<CitySlotSkinData>()),
            ("BlastExpendables", CorvaneSharedLogic.All<BlastExpendableItemData>()),
            ("PromoCurrency", CorvaneSharedLogic.All<EventCostItem>()),
            ("Expedition", [.. CorvaneSharedLogic.All<ExpeditionPowerItem>(), .. CorvaneSharedLogic.All<ExpeditionCommonItemData>()]),
            ("Decors", CorvaneSharedLogic.All<DecorData>()),
        ];
        AddCategory("All", withAmounts.SelectMany(category => category.Items));
        foreach (var (title, items) in withAmounts)
            AddCategory(title, items);
        AddCategory(SurpriseDecors, CorvaneSharedLogic.All<CitySurpriseDecorSlotData>().OrderBy(decor => decor.rarity));
        // The same decorations as in "Decors", but the player places them on the farm at once instead of storing them.
        AddCategory(FarmDecors, CorvaneSharedLogic.All<DecorData>());
        AddCategory(Avatars, CorvaneSharedLogic.All<AvatarData>());
    }

    /// <summary>The amounts in the fields of the items that the window has already drawn.</summary>
    public Dictionary<GameItem, int> AmountByItem { get; } = [];
}

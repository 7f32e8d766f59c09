using Corvane.Spending;

namespace Corvane.Farm;

/// <summary>Leads the player to the field, tree, pen or factory that produces the item they need.</summary>
public sealed class ProductionOrigin : Origin
{
    public ProductionOrigin(ItemSource source) => Source = source;

    public override LString? GetName(ItemId item) => ItemsMap.Instance.GetProductionBuilding(item, out _)?.caption;

    public override Task Show(ItemStack stack, bool needTap)
    {
        RecipeData? recipe = null;
        var building = stack.item is { } item ? ItemsMap.Instance.GetProductionBuilding(item.itemId, out recipe) : FindAny();
        return ItemFinderUtils.ShowPlayerBuilding(building, needTap, recipe);
    }

    /// <summary>Returns a random field, tree, pen or factory of the player, depending on <see cref="Origin.Source"/>.</summary>
    /// <remarks>If the player has none, returns the first one in the configuration.</remarks>
    ProductionBuildingData? FindAny()
    {
        bool Fits(ProductionBuildingData data) => data.recipes?.ItemSource == Source;
        var owned = PlayerMap.InstanceReadonly.objects.Values.Select(entity => entity.data).OfType<ProductionBuildingData>();
        return owned.Random(Fits) ?? GameData.All<ProductionBuildingData>().FirstOrDefault(Fits);
    }
}

namespace Corvane.Modules;

// What others ask about the buildings' production.
public sealed partial class Recipes
{
    /// <summary>Some building of the farm has a recipe for the item.</summary>
    public bool CanCreate(ItemData item) =>
        buildings.Values.Any(host => host.data.elements.Any(recipe => recipe.rewards.Any(stack => stack.itemId == item.itemId)));

    public RecipeData? GetSlotRecipe(SceneId building, int slot) => buildings[building]?.RecipeFromSlot(slot);

    public IEnumerable<ItemStack> GetSlotAwards(SceneId building, int slot) => GetSlotRecipe(building, slot)?.rewards ?? [];

    /// <summary>The hosts of all buildings of a kind, in the order in which they were placed.</summary>
    public IEnumerable<RecipeHost> GetAllRecipeHosts(BuildingData building)
    {
        foreach (var (sceneId, _) in PlayerMap.InstanceReadonly.objects.GetAllEntityById(building.itemId))
            if (buildings[sceneId] is { } host)
                yield return host;
    }

    public IEnumerable<RecipeHost> GetAllRecipeHosts(BuildingRecipesData recipes) =>
        ItemsMap.Instance.GetProductionBuilding(recipes) is { } building ? GetAllRecipeHosts(building) : [];

    public bool AnySlotBought(BuildingData building) => GetAllRecipeHosts(building).Any(host => host.AnySlotBought);

    public bool AnyActiveSlot(BuildingData building) => GetAllRecipeHosts(building).Any(host => !host.IsEmpty);

    /// <summary>The host, to be changed by a request.</summary>
    RecipeHost GetHost(SceneId building)
    {
        var host = buildings[building, readOnly: false];
        if (host == null)
            RequestBase.Fail($"No production in building {(int)building}");
        return host!;
    }
}

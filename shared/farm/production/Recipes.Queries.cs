namespace Corvane.Modules;

// Queries about the production of all buildings.
public sealed partial class Recipes
{
    /// <summary>Returns whether any building on the farm has a recipe for the item.</summary>
    public bool CanCreate(ItemData item) =>
        buildings.Values.Any(host => host.data.elements.Any(recipe => recipe.rewards.Any(stack => stack.itemId == item.itemId)));

    public RecipeData? GetSlotRecipe(SceneId building, int slot) => buildings[building]?.RecipeFromSlot(slot);

    public IEnumerable<ItemStack> GetSlotAwards(SceneId building, int slot) => GetSlotRecipe(building, slot)?.rewards ?? [];

    /// <summary>Returns the production of all buildings of one kind.</summary>
    /// <param name="building">The kind of building.</param>
    /// <param name="readOnly">Whether the caller only reads the result. If false, listeners are notified of a change.</param>
    public IEnumerable<RecipeHost> GetAllRecipeHosts(BuildingData building, bool readOnly = true)
    {
        foreach (var (sceneId, _) in PlayerMap.InstanceReadonly.objects.GetAllEntityById(building.itemId))
            if (buildings[sceneId, readOnly] is { } host)
                yield return host;
    }

    /// <inheritdoc cref="GetAllRecipeHosts(BuildingData, bool)"/>
    public IEnumerable<RecipeHost> GetAllRecipeHosts(BuildingRecipesData recipes, bool readOnly = true) =>
        ItemsMap.Instance.GetProductionBuilding(recipes) is { } building ? GetAllRecipeHosts(building, readOnly) : [];

    public bool AnySlotBought(BuildingData building) => GetAllRecipeHosts(building).Any(host => host.AnySlotBought);

    public bool AnyActiveSlot(BuildingData building) => GetAllRecipeHosts(building).Any(host => !host.IsEmpty);

    /// <summary>Returns a building's production so that the caller can change it. Fails the request if the building has no recipes.</summary>
    RecipeHost GetHost(SceneId building)
    {
        var host = buildings[building, readOnly: false];
        if (host == null)
            RequestBase.Fail($"The object {(int)building} is not a building with recipes");
        return host;
    }
}

using Corvane.Farm;
using Corvane.Gui;
using Corvane.Shell;
using Corvane.Town;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Spending;

/// <summary>Takes the player to the place where an item comes from.</summary>
/// <remarks>Callers that know the place call <see cref="ShowPlayerBuilding"/>, <see cref="ShowCityBuilding{T}"/> or <see cref="ShowEntity"/>.</remarks>
public static class ItemFinderUtils
{
    [Flags]
    public enum SearchFilter
    {
        /// <summary>Running offers, with or without a time limit.</summary>
        Offers = 1,

        /// <summary>Awards of the season that the player can collect now.</summary>
        SeasonPassAvailableAwards = 2,
        SeasonPassLockedAwards = 4,
        Buildings = 8,
        Everywhere = Offers | SeasonPassAvailableAwards | SeasonPassLockedAwards | Buildings,
    }

    /// <summary>Takes the player to an award, an offer or a place that brings an item. <see cref="SourceSearch.ShowFirst"/> describes the order.</summary>
    /// <param name="source">The type of the screen from which the player comes.</param>
    /// <param name="needTap">Whether to open the building as if the player had clicked it.</param>
    public static Task ShowItemStackAvailableSource(ItemStack stack, ScreenType source, SearchFilter filter, bool needTap) =>
        stack.exists ? SourceSearch.ShowFirst(stack, source, filter, needTap) : Task.CompletedTask;

    /// <summary>Takes the player to the place where the item is produced or earned. Does nothing if there is none.</summary>
    /// <param name="needTap">Whether to open the place as if the player had clicked it.</param>
    public static Task ShowBuilding(ItemStack stack, bool needTap) => Origins.Of(stack)?.Show(stack, needTap) ?? Task.CompletedTask;

    /// <inheritdoc cref="ShowBuilding(ItemStack, bool)"/>
    public static Task ShowBuilding(ItemData item, bool needTap) => ShowBuilding(ItemStack.Item(item, 1), needTap);

    /// <summary>Takes the player to a place with this kind of production, such as a field.</summary>
    /// <inheritdoc cref="ShowBuilding(ItemStack, bool)"/>
    public static Task ShowBuilding(ItemSource? source, bool needTap) => Origins.Of(source)?.Show(ItemStack.None, needTap) ?? Task.CompletedTask;

    /// <summary>Takes the player to a building on the farm. If the player doesn't have it yet, shows it in the shop.</summary>
    /// <param name="building">The building. Null does nothing.</param>
    /// <param name="sought">The recipe that the player wants to start in the building.</param>
    /// <inheritdoc cref="ShowBuilding(ItemStack, bool)"/>
    public static async Task ShowPlayerBuilding(BuildingData? building, bool needTap, RecipeData? sought = null)
    {
        if (building == null)
            return;
        bool isAtHome = await GoHome();
        if (!isAtHome)
            return;
        var entities = GameScenePlayerMap.Get()?.GetEntities(building.itemId) ?? [];
        // Most buildings are the only one of their kind. Among the fields, an empty one is best, and then the last one with a ripe crop.
        var entity = entities.FirstOrDefault(field => field is FarmEntityBehaviour { Recipes: null or { IsEmpty: true } })
            ?? entities.LastOrDefault(field => field is FarmEntityBehaviour { Recipes.Finished: true })
            ?? entities.FirstOrDefault();
        if (entity == null)
        {
            ShowEntityTutorial.Start(building).Forget();
            return;
        }
        if (needTap && entity is FactoryEntityBehaviour factory)
            factory.RecipeToSelect = sought;
        await ShowEntity(entity, needTap);
    }

    /// <summary>Takes the player to a building in the town. Does nothing if the building isn't accessible yet.</summary>
    /// <inheritdoc cref="ShowBuilding(ItemStack, bool)"/>
    public static async Task ShowCityBuilding<T>(bool needTap) where T : CitySlotBehaviour
    {
        bool isAtHome = await GoHome();
        if (isAtHome && GameScenePlayerCity.Get()?.GetSlot<T>() is { Interactable: true } building)
            await ShowEntity(building, needTap);
    }

    /// <summary>Returns from another map, such as that of an expedition, to the farm and the town. Does nothing if the player is already there.</summary>
    /// <returns>False if the player can't leave the other map now.</returns>
    public static async Task<bool> GoHome()
    {
        using var quiet = AutoScreenSystem.Lock();
        if (WorldController.Instance is { IsAtHome: false } world)
            await world.ChangeSceneToHome();
        return WorldController.Instance is { IsAtHome: true };
    }

    /// <summary>Closes all screens and moves the camera to an object.</summary>
    /// <param name="entity">The object. Null does nothing.</param>
    /// <param name="needTap">Whether to open the object as if the player had clicked it. If its land is still locked, the land is clicked instead.</param>
    /// <param name="aside">The offset from the object to the point that should be in the centre of the view.</param>
    public static Task ShowEntity(EntityBehaviour? entity, bool needTap, Vector3 aside = default) =>
        entity.Alive() is not { } target ? Task.CompletedTask : ScreenController.LeaveFor(async () =>
        {
            // Null stops the current tool, with which the player may be moving something.
            WorldController.Instance!.CurrentScene?.StartWorldTool(null);
            if (target.IsDestroyed)
                return;
            await WorldController.Instance.CameraController.MoveCameraTo(target.Object.WorldPosition + aside);
            if (!needTap || target.IsDestroyed)
                return;
            var tapped = target is BuildingEntityBehaviour { Unlocked: false, Expansion: { } land } ? land : target;
            tapped.Tap();
        });
}

using Corvane.Events;
using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Shell;
using Corvane.Town;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Spending;

/// <summary>Takes the player to the place where an item comes from.</summary>
public static class ItemFinderUtils
{
    [Flags]
    public enum SearchFilter
    {
        /// <summary>Offers that are available for a limited time.</summary>
        Offers = 1,

        /// <summary>Awards of the season that the player can collect now.</summary>
        SeasonPassAvailableAwards = 2,
        SeasonPassLockedAwards = 4,
        Buildings = 8,
        Everywhere = Offers | SeasonPassAvailableAwards | SeasonPassLockedAwards | Buildings,
    }

    /// <summary>The player's progress in the current season. Null if there is no season, or if the player has completed it.</summary>
    static SeasonPassProgress? Season => SeasonPass.InstanceReadonly is { IsActiveNotCompleted: true, progress: { } season } ? season : null;

    /// <summary>Takes the player to the quickest source of an item.</summary>
    /// <remarks>
    /// The order is: awards of the season that are ready, the season's own offers, its locked awards, other offers, and buildings.
    /// </remarks>
    /// <param name="source">The type of the screen from which the player comes.</param>
    /// <param name="needTap">Whether to open the building as if the player had clicked it.</param>
    public static async Task ShowItemStackAvailableSource(ItemStack stack, ScreenType source, SearchFilter filter, bool needTap)
    {
        if (stack.exists && FindSource(stack, source, filter, needTap) is { } show)
            await show();
    }

    public static bool HasSource(ItemStack stack) => GetOffers(stack).Any() || Origins.Of(stack) != null
        || Season is { } season && (Find(season.GetAvailableAwards(), stack) ?? Find(season.GetLockedAwards(), stack)) != null;

    /// <summary>Returns the running offers that contain this item, the oldest first. Includes offers without an icon on the main screen.</summary>
    public static IEnumerable<PromoBehaviour> GetOffers(ItemStack stack) => PromoSystem.GetActivePromos(PromoLocationType.Home).Where(promo =>
        promo.Data is PurchasePromoData { DryRun: false } offer
        && promo.Progress is { IsUnneeded: false, IsCooldown: false }
        && offer.EnumerateAwards().Any(stack.EqualsType));

    /// <summary>Takes the player to the place where the item comes from. Does nothing if there is none.</summary>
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
        if (building == null || !await GoHome())
            return;
        if (GameScenePlayerMap.Get()?.GetEntities(building.itemId) is not { Count: > 0 } entities)
        {
            ShowEntityTutorial.Start(building).Forget();
            return;
        }
        if (needTap && entities[0] is FactoryEntityBehaviour factory)
            factory.RecipeToSelect = sought;
        await ShowEntity(entities[0] is FarmEntityBehaviour ? ChooseField([.. entities.OfType<FarmEntityBehaviour>()]) : entities[0], needTap);
    }

    /// <summary>Takes the player to a building in the town. Does nothing if the building isn't accessible yet.</summary>
    /// <inheritdoc cref="ShowBuilding(ItemStack, bool)"/>
    public static async Task ShowCityBuilding<T>(bool needTap) where T : CitySlotBehaviour
    {
        if (await GoHome() && GameScenePlayerCity.Get()?.GetSlot<T>() is { Interactable: true } building)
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
        entity.Alive() == null ? Task.CompletedTask : ScreenController.LeaveFor(async () =>
        {
            WorldController.Instance!.CurrentScene?.StartWorldTool(null);
            if (entity!.IsDestroyed)
                return;
            await WorldController.Instance.CameraController.MoveCameraTo(entity.Object.WorldPosition + aside);
            if (!needTap || entity.IsDestroyed)
                return;
            if (entity is BuildingEntityBehaviour { Unlocked: false, Expansion: { } land })
                land.Tap();
            else
                entity.Tap();
        });

    /// <summary>Returns a method that takes the player to the quickest source of an item, or null if there is none.</summary>
    /// <inheritdoc cref="ShowItemStackAvailableSource"/>
    static Func<Task>? FindSource(ItemStack stack, ScreenType source, SearchFilter filter, bool needTap)
    {
        PromoBehaviour[] offers = filter.HasFlag(SearchFilter.Offers) ? [.. GetOffers(stack)] : [];
        if (filter.HasFlag(SearchFilter.SeasonPassAvailableAwards) && FindSeasonAward(stack, isLocked: false) is { } ready)
            return ready;
        if (FindSeasonOffer(offers, source) is { } own)
            return own;
        if (filter.HasFlag(SearchFilter.SeasonPassLockedAwards) && FindSeasonAward(stack, isLocked: true) is { } locked)
            return locked;
        if (offers.Length > 0)
            return () => offers[0].ShowScreen();
        return filter.HasFlag(SearchFilter.Buildings) ? () => ShowBuilding(stack, needTap) : null;
    }

    static Func<Task>? FindSeasonAward(ItemStack stack, bool isLocked)
    {
        if (Season is not { } season || GameSceneSeasonPass.Get().Alive() is not { } scene)
            return null;
        // Players who haven't opened the season yet see its introduction first, whatever they are looking for.
        if (!isLocked && GameSceneSeasonPass.CanShowStartScreen)
            return () => scene.ShowSeasonPassScreen();
        return Find(isLocked ? season.GetLockedAwards() : season.GetAvailableAwards(), stack) is { } award ? () => scene.ShowAward(award) : null;
    }

    /// <summary>Chooses an offer that belongs to the season. The starter pack at its full price has a screen of its own.</summary>
    static Func<Task>? FindSeasonOffer(PromoBehaviour[] offers, ScreenType source)
    {
        if (Season?.data is not { } data)
            return null;
        if (offers.FirstOrDefault(offer => offer.Data == data.offerFeed || offer.Data == data.starterPackDiscount) is { } own)
            return () => own.ShowScreen();
        return offers.Any(offer => offer.Data == data.starterPack) ? () => ScreenController.Screen<SeasonPassOfferScreen>().Show(source) : null;
    }

    static SeasonPassProgress.SearchAwardData? Find(IEnumerable<SeasonPassProgress.SearchAwardData> awards, ItemStack stack) =>
        awards.FirstOrDefault(award => award.stack.EqualsType(stack));

    /// <summary>Chooses a field where the player can do something: an empty one if there is any, otherwise one with a ripe crop.</summary>
    static FarmEntityBehaviour ChooseField(FarmEntityBehaviour[] fields) =>
        fields.FirstOrDefault(field => field.Recipes is null or { IsEmpty: true }) ?? fields.LastOrDefault(field => field.Recipes!.Finished) ?? fields[0];
}

using Corvane.Events;
using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Modules;
using Corvane.Shell;
using Corvane.Town;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Spending;

/// <summary>Leads the player to where something comes from.</summary>
public static class ItemFinderUtils
{
    [Flags]
    public enum SearchFilter
    {
        /// <summary>What is sold for a while.</summary>
        Offers = 1,

        /// <summary>Awards of the season that can be taken now.</summary>
        SeasonPassAvailableAwards = 2,
        SeasonPassLockedAwards = 4,
        Buildings = 8,
        Everywhere = Offers | SeasonPassAvailableAwards | SeasonPassLockedAwards | Buildings,
    }

    /// <summary>The nearest of all ways: what waits to be taken, then what is sold, then what takes work.</summary>
    /// <param name="stack">What is missing.</param>
    /// <param name="source">The screen that leads there.</param>
    /// <param name="filter">Where to look.</param>
    /// <param name="needTap">At a building, also does there what a tap would do.</param>
    public static async Task ShowItemStackAvailableSource(ItemStack stack, ScreenType source, SearchFilter filter, bool needTap)
    {
        if (!stack.exists)
            return;
        var season = SeasonPass.InstanceReadonly is { IsActiveNotCompleted: true, progress: { } running } ? running : null;
        var seasonScene = season == null ? null : GameSceneSeasonPass.Get().Alive();
        if (seasonScene != null && filter.HasFlag(SearchFilter.SeasonPassAvailableAwards))
        {
            if (GameSceneSeasonPass.CanShowStartScreen)
            {
                await seasonScene.ShowSeasonPassScreen();
                return;
            }
            if (Find(season!.GetAvailableAwards(), stack) is { } award)
            {
                await seasonScene.ShowAward(award);
                return;
            }
        }
        PromoBehaviour[] offers = filter.HasFlag(SearchFilter.Offers) ? [.. GetOffers(stack)] : [];
        if (season?.data is { } data)
        {
            if (offers.FirstOrDefault(offer => offer.Data == data.offerFeed || offer.Data == data.starterPackDiscount) is { } own)
            {
                await own.ShowScreen();
                return;
            }
            if (offers.Any(offer => offer.Data == data.starterPack))
            {
                await ScreenController.Screen<SeasonPassOfferScreen>().Show(source);
                return;
            }
        }
        if (seasonScene != null && filter.HasFlag(SearchFilter.SeasonPassLockedAwards) && Find(season!.GetLockedAwards(), stack) is { } locked)
            await seasonScene.ShowAward(locked);
        else if (offers.Length > 0)
            await offers[0].ShowScreen();
        else if (filter.HasFlag(SearchFilter.Buildings))
            await ShowBuilding(stack, needTap);
    }

    /// <summary>There is somewhere to lead the player to.</summary>
    public static bool HasSource(ItemStack stack) => GetOffers(stack).Any() || Origins.Of(stack) != null
        || SeasonPass.InstanceReadonly is { IsActiveNotCompleted: true, progress: { } season } && (Find(season.GetAvailableAwards(), stack) ?? Find(season.GetLockedAwards(), stack)) != null;

    /// <summary>Those that sell it now, from the oldest on. Some of the season's are only shown by its own screens.</summary>
    public static IEnumerable<PromoBehaviour> GetOffers(ItemStack stack) => PromoSystem.GetActivePromos(PromoLocationType.Home).Where(promo =>
        promo.Data is PurchasePromoData { DryRun: false } offer && promo.Progress is { IsUnneeded: false, IsCooldown: false } && offer.EnumerateAwards().Any(stack.EqualsType));

    /// <summary>Leads to where it comes from.</summary>
    /// <param name="needTap">Also does there what a tap would do.</param>
    public static Task ShowBuilding(ItemStack stack, bool needTap) => Origins.Of(stack)?.Show(stack, needTap) ?? Task.CompletedTask;

    /// <inheritdoc cref="ShowBuilding(ItemStack, bool)"/>
    public static Task ShowBuilding(ItemData item, bool needTap) => ShowBuilding(ItemStack.Item(item, 1), needTap);

    /// <summary>Any place where things are made in that way.</summary>
    /// <inheritdoc cref="ShowBuilding(ItemStack, bool)"/>
    public static Task ShowBuilding(ItemSource? source, bool needTap) => Origins.Of(source)?.Show(ItemStack.None, needTap) ?? Task.CompletedTask;

    /// <summary>One that the player doesn't have yet is shown in the shop.</summary>
    /// <param name="building">None shows nothing.</param>
    /// <param name="sought">What the player wants to make there.</param>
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
            factory.Sought = sought;
        await ShowEntity(entities[0] is FarmEntityBehaviour ? ChooseField([.. entities.OfType<FarmEntityBehaviour>()]) : entities[0], needTap);
    }

    /// <inheritdoc cref="ShowBuilding(ItemStack, bool)"/>
    public static async Task ShowCityBuilding<T>(bool needTap) where T : CitySlotBehaviour
    {
        if (await GoHome() && GameScenePlayerCity.Get()?.GetSlot<T>() is { Interactable: true } building)
            await ShowEntity(building, needTap);
    }

    /// <summary>Farm and town are only there while the player is.</summary>
    /// <returns>False when the way is closed.</returns>
    public static async Task<bool> GoHome()
    {
        using var quiet = AutoScreenSystem.Lock();
        if (WorldController.Instance is { IsAtHome: false } world)
            await world.ChangeSceneToHome();
        return WorldController.Instance is { IsAtHome: true };
    }

    /// <summary>Brings it into the middle of the view. What was being placed is left. On land that isn't open yet the tap goes to the land.</summary>
    /// <param name="entity">None shows nothing.</param>
    /// <param name="aside">From it to what shall be seen in the middle.</param>
    /// <inheritdoc cref="ShowBuilding(ItemStack, bool)"/>
    public static Task ShowEntity(EntityBehaviour? entity, bool needTap, Vector3 aside = default) => entity.Alive() == null ? Task.CompletedTask : ScreenController.LeaveFor(async () =>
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

    static SeasonPassProgress.SearchAwardData? Find(IEnumerable<SeasonPassProgress.SearchAwardData> awards, ItemStack stack) => awards.FirstOrDefault(award => award.stack.EqualsType(stack));

    /// <summary>Where there is something to do: an empty one, or else one with a ripe crop.</summary>
    static FarmEntityBehaviour ChooseField(FarmEntityBehaviour[] fields) =>
        fields.FirstOrDefault(field => field.Recipes is null or { IsEmpty: true }) ?? fields.LastOrDefault(field => field.Recipes!.Finished) ?? fields[0];
}

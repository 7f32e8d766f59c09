using Corvane.Events;
using Corvane.Farm;
using Corvane.Games;
using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Modules;
using Corvane.Town;
using Corvane.Trade;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Shell;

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
        PromoBehaviour[] offers = filter.HasFlag(SearchFilter.Offers) ? [.. GetOffers(stack).Where(offer => !IsOwnedTicket(offer.Data, season))] : [];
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

    /// <summary>The building that gives it, by name. Null where there is none.</summary>
    public static LString? GetSourceName(ItemId item)
    {
        var map = ItemsMap.Instance;
        return map.GetSource(item) switch
        {
            ItemSource.Manufacture => map.GetManufactureBuilding(item)?.caption,
            ItemSource.Blast => NameOf(CityBuildingType.GarbageTruck),
            ItemSource.Hydroplane => NameOf(CityBuildingType.Hydroplan),
            ItemSource.Cargoport => NameOf(CityBuildingType.Port),
            _ => map.GetProductionBuilding(item, out _)?.caption,
        };

        static LString? NameOf(CityBuildingType type) => GameData.All<CityBuildingSlotData>().FirstOrDefault(building => building.buildingType == type)?.caption;
    }

    /// <summary>Those that sell it now, from the oldest on.</summary>
    public static IEnumerable<PromoBehaviour> GetOffers(ItemStack stack) =>
        PromoSystem.GetActivePromos(PromoLocationType.Home).Where(promo => promo.Data is PurchasePromoData { DryRun: false } offer && offer.EnumerateAwards().Any(stack.EqualsType));

    /// <param name="needTap">Also does there what a tap would do.</param>
    public static Task ShowBuilding(ItemStack stack, bool needTap)
    {
        if (stack.IsCurrency(CurrencyType.Money))
            return ShowCityBuilding<OrderboardEntityBehaviour>(needTap: true);
        return stack.stackType switch
        {
            StackType.Item => ShowBuilding(stack.item!, needTap),
            StackType.SpecialItem when stack.itemId == GlobalConfigs.Instance.items.ruby?.itemId => ShowCityBuilding<GarbageTruckEntityBehaviour>(needTap: true),
            StackType.SpecialItem when ArchitectureBureauData.Instance!.HasItem(stack.itemId) => ShowCityBuilding<BureauDeskEntityBehaviour>(needTap: true),
            _ => Task.CompletedTask,
        };
    }

    /// <inheritdoc cref="ShowBuilding(ItemStack, bool)"/>
    public static Task ShowBuilding(ItemData item, bool needTap) => ItemsMap.Instance.GetSource(item.itemId) switch
    {
        ItemSource.Factory or ItemSource.Field or ItemSource.Tree or ItemSource.Animals => ShowProductionBuilding(item, needTap),
        ItemSource.Manufacture => ShowManufactureBuilding(item, needTap),
        var source => ShowBuilding(source, needTap),
    };

    /// <summary>Any building of that kind.</summary>
    /// <inheritdoc cref="ShowBuilding(ItemStack, bool)"/>
    public static Task ShowBuilding(ItemSource? source, bool needTap) => source switch
    {
        ItemSource.Factory or ItemSource.Field or ItemSource.Tree or ItemSource.Animals => ShowProductionBuilding(source.Value, needTap),
        ItemSource.Manufacture => ShowRandomManufactureBuilding(needTap: true),
        ItemSource.Blast => ShowCityBuilding<GarbageTruckEntityBehaviour>(needTap),
        ItemSource.Hydroplane => ShowCityBuilding<HydroplanEntityBehaviour>(needTap),
        ItemSource.Cargoport => ShowCityBuilding<PortEntityBehaviour>(needTap),
        _ => Task.CompletedTask,
    };

    static Task ShowProductionBuilding(ItemData item, bool needTap) => ShowPlayerBuilding(ItemsMap.Instance.GetProductionBuilding(item.itemId, out _), needTap);

    /// <summary>Any of those that the player has; else one that they can get.</summary>
    static Task ShowProductionBuilding(ItemSource source, bool needTap)
    {
        bool Fits(ProductionBuildingData data) => data.recipes?.ItemSource == source;
        var owned = PlayerMap.InstanceReadonly.objects.Values.Select(entity => entity.data).OfType<ProductionBuildingData>();
        return ShowPlayerBuilding(owned.Random(Fits) ?? GameData.All<ProductionBuildingData>().FirstOrDefault(Fits), needTap);
    }

    static Task ShowManufactureBuilding(ItemData item, bool needTap) => ShowPlayerBuilding(ItemsMap.Instance.GetManufactureBuilding(item.itemId), needTap);

    static Task ShowRandomManufactureBuilding(bool needTap) => ShowPlayerBuilding(Manufacture.InstanceReadonly.buildings.Values.Select(mill => mill.Data).Random(), needTap);

    /// <summary>One that the player doesn't have yet is shown in the shop.</summary>
    /// <param name="building">None shows nothing.</param>
    /// <inheritdoc cref="ShowBuilding(ItemStack, bool)"/>
    public static async Task ShowPlayerBuilding(BuildingData? building, bool needTap)
    {
        if (building == null)
            return;
        if (GameScenePlayerMap.Get()?.GetEntities(building.itemId) is not { Count: > 0 } entities)
        {
            ShowEntityTutorial.Start(building).Forget();
            return;
        }
        await ShowEntity(entities[0] is FarmEntityBehaviour ? ChooseField([.. entities.OfType<FarmEntityBehaviour>()]) : entities[0], needTap);
    }

    /// <inheritdoc cref="ShowBuilding(ItemStack, bool)"/>
    public static Task ShowCityBuilding<T>(bool needTap) where T : CitySlotBehaviour =>
        GameScenePlayerCity.Get()?.GetSlot<T>() is { Interactable: true } building ? ShowEntity(building, needTap) : Task.CompletedTask;

    /// <summary>Brings it into the middle of the view. On land that isn't open yet the tap goes to the land.</summary>
    /// <param name="entity">None shows nothing.</param>
    /// <inheritdoc cref="ShowBuilding(ItemStack, bool)"/>
    public static async Task ShowEntity(EntityBehaviour? entity, bool needTap)
    {
        if (entity.Alive() == null)
            return;
        // Nothing opens by itself between the player and what they want to see.
        using var quiet = AutoScreenSystem.Lock();
        await ScreenController.Instance.CloseAllScreens();
        if (entity!.IsDestroyed)
            return;
        await WorldController.Instance!.CameraController.MoveCameraTo(entity.Object.WorldPosition);
        if (!needTap || entity.IsDestroyed)
            return;
        if (entity is BuildingEntityBehaviour { Unlocked: false, Expansion: { } land })
            land.Tap();
        else
            entity.Tap();
    }

    static SeasonPassProgress.SearchAwardData? Find(IEnumerable<SeasonPassProgress.SearchAwardData> awards, ItemStack stack) => awards.FirstOrDefault(award => award.stack.EqualsType(stack));

    /// <summary>A season's ticket isn't sold twice, whatever else comes with it.</summary>
    static bool IsOwnedTicket(PromoData offer, SeasonPassProgress? season) => season is { HasGoldenPass: true } && offer == season.data.starterPack
        && season.data.starterPack.EnumerateAwards().Any(ItemStack.SpecialItem(season.data.goldenPassItem, 1).EqualsType);

    /// <summary>Where there is something to do: an empty one, or else one with a ripe crop.</summary>
    static FarmEntityBehaviour ChooseField(FarmEntityBehaviour[] fields) =>
        fields.FirstOrDefault(field => field.Recipes is null or { IsEmpty: true }) ?? fields.LastOrDefault(field => field.Recipes!.Finished) ?? fields[0];
}

using Corvane.Farm;
using Corvane.Games;
using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Modules;
using Corvane.Town;
using Corvane.Trade;
using Corvane.World;

namespace Corvane.Shell;

/// <summary>Leads the player to where something comes from.</summary>
public static class ItemFinderUtils
{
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
        ItemSource.Factory or ItemSource.Field or ItemSource.Tree or ItemSource.Animals => ShowPlayerBuilding(ItemsMap.Instance.GetProductionBuilding(item.itemId, out _), needTap),
        ItemSource.Manufacture => ShowPlayerBuilding(ItemsMap.Instance.GetManufactureBuilding(item.itemId), needTap),
        var source => ShowBuilding(source, needTap),
    };

    /// <summary>Any building of that kind.</summary>
    /// <inheritdoc cref="ShowBuilding(ItemStack, bool)"/>
    public static Task ShowBuilding(ItemSource? source, bool needTap) => source switch
    {
        ItemSource.Factory or ItemSource.Field or ItemSource.Tree or ItemSource.Animals =>
            ShowPlayerBuilding(Any(PlayerMap.InstanceReadonly.objects.Values.Select(entity => entity.data).OfType<ProductionBuildingData>().Where(data => data.recipes?.ItemSource == source)), needTap),
        ItemSource.Manufacture => ShowPlayerBuilding(Any(Manufacture.InstanceReadonly.buildings.Values.Select(mill => mill.Data)), needTap: true),
        ItemSource.Blast => ShowCityBuilding<GarbageTruckEntityBehaviour>(needTap),
        ItemSource.Hydroplane => ShowCityBuilding<HydroplanEntityBehaviour>(needTap),
        ItemSource.Cargoport => ShowCityBuilding<PortEntityBehaviour>(needTap),
        _ => Task.CompletedTask,
    };

    /// <summary>One that the player doesn't have yet is shown in the shop.</summary>
    /// <param name="building">None shows nothing.</param>
    /// <inheritdoc cref="ShowBuilding(ItemStack, bool)"/>
    public static async Task ShowPlayerBuilding(BuildingData? building, bool needTap)
    {
        if (building == null)
            return;
        if (GameScenePlayerMap.Get()?.GetEntities(building.itemId) is not { Count: > 0 } entities)
        {
            await ScreenController.Screen<ShopScreen>().Show(building);
            return;
        }
        await ShowEntity(entities[0] is FarmEntityBehaviour ? ChooseField(entities.OfType<FarmEntityBehaviour>()) : entities[0], needTap);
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
        await ScreenController.Instance.CloseAllScreens();
        await WorldController.Instance!.CameraController.MoveCameraTo(entity!.Object.WorldPosition);
        if (!needTap || entity.IsDestroyed)
            return;
        if (entity is BuildingEntityBehaviour { Unlocked: false, Expansion: { } land })
            land.Tap();
        else
            entity.Tap();
    }

    /// <summary>Where there is something to do: an empty one first, then one with a ripe crop.</summary>
    static FarmEntityBehaviour ChooseField(IEnumerable<FarmEntityBehaviour> fields) =>
        fields.MinBy(field => field.Recipes switch { null or { IsEmpty: true } => 0, { Finished: true } => 1, _ => 2 })!;

    static T? Any<T>(IEnumerable<T> things) where T : class => things.ToArray() is { Length: > 0 } all ? all[Random.Shared.Next(all.Length)] : null;
}

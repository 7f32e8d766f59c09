using Corvane.Farm;
using Corvane.Gui.Shell;
using Corvane.Spending;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>Lets the player place objects from the shop or from storage on the farm.</summary>
public static class ShopExtensions
{
    /// <summary>The maximum distance between an object and the suggested position for another one of the same type, in cells.</summary>
    const int NextRadius = 5;

    /// <summary>Returns whether the player has the object in storage, so that it costs nothing.</summary>
    public static bool FromInventory(this IShopEntityItem item) =>
        item.EntityData is DecorData decor && Inventory.InstanceReadonly.Enough(ItemStack.FarmDecor(decor, 1));

    /// <summary>Returns the shop's entry for an object, or null. Decorations that aren't for sale have one, too, because they can be in storage.</summary>
    public static IShopEntityItem? GetItem(this ShopData shop, PlayerEntityData entity) =>
        shop.GetAvailableItem(entity) ?? (entity is DecorData decor ? new AwardedDecorItem(decor) : null);

    /// <summary>Lets the player place an object on the farm, and then more of them if <see cref="IShopEntityItem.HasSpawnAllAvailable"/> is true.</summary>
    /// <param name="position">The position at which the object appears, in screen pixels.</param>
    /// <param name="fromInventory">Whether to take the object out of storage, at no cost. Only decorations can be there.</param>
    /// <param name="isPositionFix">
    /// Whether the object moves if it appears on occupied cells, is hidden there or hides another. False if the player has chosen the position.
    /// </param>
    /// <remarks>The player pays when the position is chosen. Until then, nothing has changed.</remarks>
    public static async Task Spawn(this IShopEntityItem item, Vector2 position, bool fromInventory, bool isPositionFix)
    {
        var middle = WorldController.Instance!.ScreenToFieldPos(position);
        var cell = MathUtils.Round(middle - new Vector2(item.EntityData!.sizeX, item.EntityData.sizeY) / 2);
        // Only for the first object: the tool resets this after each use, and the next objects appear in cells that are already checked.
        MainScreen.Instance!.EditTool.PositionFixEnabled = isPositionFix || TutorialSystem.active;
        var placed = await SpawnAt(item, cell, fromInventory);
        // The next object appears beside the previous one. It costs something as soon as the storage is empty.
        while (placed != null && item.HasSpawnAllAvailable && !TutorialSystem.active
            && EntityPlaceChecker.TryFindVisiblePositionNear(placed, MathUtils.Round(placed.position), NextRadius, out cell))
            placed = await SpawnAt(item, cell, fromInventory && item.FromInventory());
        if (placed != null)
            await ShopScreen.ClearNotifiesForLastPage();
    }

    /// <summary>Lets the player place one object, which appears in a cell of the farm.</summary>
    /// <returns>The new entity, or null if the player has cancelled or can't get the object.</returns>
    static async Task<PlayerEntityBehaviour?> SpawnAt(IShopEntityItem item, Vector2Int cell, bool fromInventory)
    {
        if (GameScenePlayerMap.Get() is not { Scene: { } scene } map || CreateRequest(item, fromInventory) is not var (request, cost))
            return null;
        var entity = map.Object.AddChild(EntityExtensions.CreateEntity(item.EntityData!));
        try
        {
            entity.position = cell.ToVector2();
            var placement = await ChoosePlace(entity, cost, fromInventory);
            if (placement == null)
                return null;
            using var busy = entity.Lock();
            request.transactionData = ((ITransactionItem)item).GetTransactionData();
            (request.x, request.y) = (placement.x, placement.y);
            request.flip = placement.flip;
            request.grass = placement.grass ?? [];
            var response = await request;
            // Only small decorations are one cell wide. They aren't built.
            if (entity.Data.sizeX > 1)
                SoundConfig.C.startConstructEvent.PlayOnceInDefault();
            entity.Setup(response.sceneId);
            await entity.Spawn(scene);
        }
        finally
        {
            if (entity.Alive() is { Spawned: false } unplaced)
                unplaced.DestroyObject();
        }
        EventManager.Instance.Dispatch(new ShopScreen.Spawn(entity));
        return entity;
    }

    /// <summary>Returns the request that places an object, except for its position, and the price. Null if the player can't get the object.</summary>
    static (PlayerMap.SpawnRequest Request, ItemStack[] Cost)? CreateRequest(IShopEntityItem item, bool fromInventory)
    {
        if (fromInventory)
            return (new PlayerMap.SpawnFromInventoryRequest { entityData = item.EntityData }, [ItemStack.FarmDecor((DecorData)item.EntityData!, 1)]);
        // The requirement is checked for each object, because the player may only have a limited number of them.
        return item is ShopEntityItemData offer && offer.GetRequirement() is null
            ? (new PlayerMap.SpawnFromShopRequest { itemData = offer }, [.. offer.Cost])
            : null;
    }

    /// <summary>Lets the player choose a position for a new entity and pay. Returns null if the player has cancelled or can't pay.</summary>
    static async Task<EntityPositionUpdate?> ChoosePlace(PlayerEntityBehaviour entity, ItemStack[] cost, bool fromInventory)
    {
        await entity.OnPlacedFromShop();
        WorldController.Instance!.BringIntoView(entity);
        var placement = await UserGlobal.EditEntity(entity, new(cost, fromInventory: fromInventory));
        if (placement == null)
            return null;
        bool canPay = await UserGlobal.EnsureEnough(cost, LocationType.Shop);
        return canPay ? placement : null;
    }
}

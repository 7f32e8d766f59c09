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
    /// <param name="fromInventory">Whether to take the object out of storage, at no cost.</param>
    /// <param name="isPositionFix">
    /// Whether the object moves if it appears on occupied cells, is hidden there or hides another. False if the player has chosen the position.
    /// </param>
    /// <remarks>The player pays when the position is chosen. Until then, nothing has changed.</remarks>
    public static async Task Spawn(this IShopEntityItem item, Vector2 position, bool fromInventory, bool isPositionFix)
    {
        var middle = WorldController.Instance!.ScreenToFieldPos(position);
        var cell = MathUtils.Round(middle - new Vector2(item.EntityData!.sizeX, item.EntityData.sizeY) / 2);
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
    /// <returns>The new entity, or null if the player has cancelled or can't pay.</returns>
    static async Task<PlayerEntityBehaviour?> SpawnAt(IShopEntityItem item, Vector2Int cell, bool fromInventory)
    {
        if (GameScenePlayerMap.Get() is not { Scene: { } scene } map)
            return null;
        // The requirement is checked for each object, because the player may only have a limited number of them.
        bool canGet = fromInventory || item is ShopEntityItemData offer && offer.GetRequirement() is null;
        if (!canGet)
            return null;
        var entity = map.Object.AddChild(EntityExtensions.CreateEntity(item.EntityData!));
        try
        {
            entity.position = cell.ToVector2();
            await entity.OnPlacedFromShop();
            WorldController.Instance!.BringIntoView(entity);
            ItemStack[] cost = fromInventory ? [ItemStack.FarmDecor((DecorData)entity.Data, 1)] : [.. ((IShopItem)item).Cost ?? []];
            var placement = await UserGlobal.EditEntity(entity, new(cost, fromInventory: fromInventory));
            if (placement == null)
                return null;
            bool canPay = await UserGlobal.EnsureEnough(cost, LocationType.Shop);
            if (!canPay)
                return null;
            using var busy = entity.Lock();
            var response = await CreateRequest(item, placement, fromInventory);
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

    static PlayerMap.SpawnRequest CreateRequest(IShopEntityItem item, EntityPositionUpdate placement, bool fromInventory)
    {
        PlayerMap.SpawnRequest request = fromInventory
            ? new PlayerMap.SpawnFromInventoryRequest { entityData = item.EntityData! }
            : new PlayerMap.SpawnFromShopRequest { itemData = (ShopEntityItemData)item };
        request.transactionData = ((ITransactionItem)item).GetTransactionData();
        request.x = placement.x;
        request.y = placement.y;
        request.flip = placement.flip;
        request.grass = placement.grass ?? [];
        return request;
    }
}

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
    /// <param name="isPositionFix">Whether the tool may correct the position, for example if it is occupied. False if the player has chosen it.</param>
    /// <remarks>The player pays when the position is chosen. Until then, nothing has changed.</remarks>
    public static async Task Spawn(this IShopEntityItem item, Vector2 position, bool fromInventory, bool isPositionFix)
    {
        var middle = WorldController.Instance!.ScreenToFieldPos(position);
        var cell = MathUtils.Round(middle - new Vector2(item.EntityData!.sizeX, item.EntityData.sizeY) / 2);
        var placed = await SpawnAt(item, cell, fromInventory, isPositionFix || TutorialSystem.active);
        // The next object appears at a free position beside the previous one. It costs something as soon as the storage is empty.
        while (placed != null && item.HasSpawnAllAvailable && !TutorialSystem.active
            && EntityPlaceChecker.TryFindVisiblePositionNear(placed, MathUtils.Round(placed.position), NextRadius, out cell))
            placed = await SpawnAt(item, cell, fromInventory && item.FromInventory(), isPositionFix: false);
        if (placed != null)
            await ShopScreen.ClearNotifiesForLastPage();
    }

    /// <summary>Lets the player place one object, which appears in a cell of the farm.</summary>
    /// <returns>The new entity, or null if the player has cancelled or can't get the object.</returns>
    static async Task<PlayerEntityBehaviour?> SpawnAt(IShopEntityItem item, Vector2Int cell, bool fromInventory, bool isPositionFix)
    {
        if (GameScenePlayerMap.Get() is not { Scene: { } scene } map || GetSource(item, fromInventory) is not { } source)
            return null;
        var entity = map.Object.AddChild(EntityExtensions.CreateEntity(item.EntityData!));
        try
        {
            entity.position = cell.ToVector2();
            var placement = await ChoosePlace(entity, source, isPositionFix);
            if (placement == null)
                return null;
            await AddToFarm(entity, source.Request, placement, scene);
        }
        finally
        {
            if (entity.Alive() is { Spawned: false } unplaced)
                unplaced.DestroyObject();
        }
        EventManager.Instance.Dispatch(new ShopScreen.Spawn(entity));
        return entity;
    }

    /// <summary>Returns how the player gets an object, or null if the player can't get it.</summary>
    static Source? GetSource(IShopEntityItem item, bool fromInventory)
    {
        var transaction = ((ITransactionItem)item).GetTransactionData();
        if (fromInventory)
        {
            var decor = (DecorData)item.EntityData!;
            var request = new PlayerMap.SpawnFromInventoryRequest { entityData = decor, transactionData = transaction };
            return new(request, [ItemStack.FarmDecor(decor, 1)], fromInventory);
        }
        // The requirement is checked for each object, because the player may only have a limited number of them.
        return item is ShopEntityItemData offer && offer.GetRequirement() is null
            ? new(new PlayerMap.SpawnFromShopRequest { itemData = offer, transactionData = transaction }, [.. offer.Cost], fromInventory)
            : null;
    }

    /// <summary>Lets the player choose a position for a new entity and pay. Returns null if the player has cancelled or can't pay.</summary>
    static async Task<EntityPositionUpdate?> ChoosePlace(PlayerEntityBehaviour entity, Source source, bool isPositionFix)
    {
        await entity.OnPlacedFromShop();
        WorldController.Instance!.CenterIfNearEdge(entity);
        // The tool resets this after each use.
        MainScreen.Instance!.EditTool.PositionFixEnabled = isPositionFix;
        var placement = await UserGlobal.EditEntity(entity, new(source.Cost, fromInventory: source.FromInventory));
        if (placement == null)
            return null;
        bool canPay = await UserGlobal.EnsureEnough(source.Cost, LocationType.Shop);
        return canPay ? placement : null;
    }

    /// <summary>Pays for an entity and adds it to the farm.</summary>
    static async Task AddToFarm(PlayerEntityBehaviour entity, PlayerMap.SpawnRequest request, EntityPositionUpdate placement, GameScene scene)
    {
        using var busy = entity.Lock();
        (request.x, request.y) = (placement.x, placement.y);
        request.flip = placement.flip;
        request.grass = placement.grass ?? [];
        var response = await request;
        // Small decorations appear without the noise of a construction.
        if (entity.Data.sizeX > 1)
            SoundConfig.C.startConstructEvent.PlayOnceInDefault();
        entity.Setup(response.sceneId);
        await entity.Spawn(scene);
    }

    /// <summary>How the player gets an object: bought in the shop, or taken out of storage.</summary>
    /// <param name="Request">Places the object. Its position isn't set yet.</param>
    /// <param name="Cost">The price in the shop. For an object in storage, the object itself.</param>
    sealed record Source(PlayerMap.SpawnRequest Request, ItemStack[] Cost, bool FromInventory);
}

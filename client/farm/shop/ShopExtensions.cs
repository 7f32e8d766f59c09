using Corvane.Farm;
using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Spending;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>Turns what the shop offers into something that stands on the farm.</summary>
public static class ShopExtensions
{
    /// <summary>How far from one copy the next is proposed, in cells.</summary>
    const int NextRadius = 5;

    /// <summary>The player has one in store, which costs nothing.</summary>
    public static bool FromInventory(this IShopEntityItem item) => item.EntityData is DecorData decor && Inventory.InstanceReadonly.Enough(ItemStack.FarmDecor(decor, 1));

    /// <summary>What sells something. Decorations can be had from the store even if nobody sells them.</summary>
    public static IShopEntityItem? GetItem(this ShopData shop, PlayerEntityData entity) =>
        shop.GetAvailableItem(entity) ?? (entity is DecorData decor ? new AwardedDecorItem(decor) : null);

    /// <summary>Lets the player place something. It is paid for when its place is found; until then nothing has happened.</summary>
    /// <param name="item">What it is.</param>
    /// <param name="position">Where it appears: a point of the screen.</param>
    /// <param name="fromInventory">It comes out of the store, and costs nothing.</param>
    /// <param name="isPositionFix">Where it doesn't fit, it is carried to a free place.</param>
    public static async Task Spawn(this IShopEntityItem item, Vector2 position, bool fromInventory, bool isPositionFix)
    {
        var middle = WorldController.Instance!.ScreenToFieldPos(position);
        var cell = MathUtils.Round(middle - new Vector2(item.EntityData!.sizeX, item.EntityData.sizeY) / 2);
        MainScreen.Instance!.EditTool.PositionFixEnabled = isPositionFix || TutorialSystem.active;
        var placed = await SpawnAt(item, cell, fromInventory);
        while (placed != null && item.HasSpawnAllAvailable && !TutorialSystem.active && EntityPlaceChecker.TryFindPositionNear(placed, NextRadius, out cell))
            placed = await SpawnAt(item, cell, fromInventory && item.FromInventory());
        if (placed != null)
            await ShopScreen.ClearNotifiesForLastPage();
    }

    /// <returns>Null when nothing has come of it.</returns>
    static async Task<PlayerEntityBehaviour?> SpawnAt(IShopEntityItem item, Vector2Int cell, bool fromInventory)
    {
        if (GameScenePlayerMap.Get() is not { Scene: { } scene } map || !fromInventory && !(item is ShopEntityItemData sold && !sold.GetRequirement()))
            return null;
        var entity = map.Object.AddChild(EntityExtensions.CreateEntity(item.EntityData!));
        try
        {
            entity.position = cell.ToVector2();
            await entity.OnPlacedFromShop();
            WorldController.Instance!.BringIntoView(entity);
            ItemStack[] cost = fromInventory ? [ItemStack.FarmDecor((DecorData)entity.Data, 1)] : [.. ((IShopItem)item).Cost ?? []];
            if (await UserGlobal.EditEntity(entity, new(cost, fromInventory: fromInventory)) is not { } place || !await UserGlobal.EnsureEnough(cost, LocationType.Shop))
                return null;
            using var busy = entity.Lock();
            PlayerMap.SpawnRequest request = fromInventory
                ? new PlayerMap.SpawnFromInventoryRequest { entityData = entity.Data }
                : new PlayerMap.SpawnFromShopRequest { itemData = (ShopEntityItemData)item };
            (request.transactionData, request.x, request.y, request.flip, request.grass) = (((ITransactionItem)item).GetTransactionData(), place.x, place.y, place.flip, place.grass ?? []);
            var response = await request;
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
}

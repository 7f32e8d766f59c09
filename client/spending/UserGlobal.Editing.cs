using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Modules;

namespace Corvane.Spending;

// The player moves what stands on the farm, puts it away, or gives something new its place.
public static partial class UserGlobal
{
    static readonly Lkey DecorRemoveConfirm = "Are you sure you want to remove this decoration?";
    static readonly Lkey DecorMoveToInventoryConfirm = "The decoration is in storage now. You can find it in the shop.";

    /// <summary>The player has been told where decorations go.</summary>
    static bool s_isViewedMoveWarning;

    /// <returns>Null when they changed their mind.</returns>
    public static Task<EntityPositionUpdate?> EditEntity(PlayerEntityBehaviour entity, EditEntityTool.Data data) => MainScreen.Instance!.EditEntity(entity, data);

    public static void StopEdit() => MainScreen.Instance?.StopEdit();

    /// <summary>Lets the player move something on the farm, or put it away. Whatever comes between, it ends where the profile has it.</summary>
    /// <param name="entity">What it is.</param>
    /// <param name="startGesture">The player is pressing it, and may go on.</param>
    public static async Task EditEntityFull(PlayerEntityBehaviour entity, bool startGesture = true)
    {
        using var busy = entity.Lock();
        try
        {
            var update = await EditEntity(entity, new(startGesture: startGesture));
            if (update is { action: EntityPositionUpdate.Action.Move })
            {
                using var screens = ScreenController.LockScreen();
                await new PlayerMap.EditEntityRequest { id = entity.SceneId, x = update.x, y = update.y, flip = update.flip, grass = update.grass ?? [] };
                return;
            }
            // It stands in its place again while the player is asked.
            entity.ResetToProfile();
            if (update is { destroy: true })
                await DestroyEntityAction(entity);
            else if (update is { inventory: true })
                await MoveToInventoryAction(entity);
        }
        finally
        {
            if (entity.Alive() is { Spawned: true })
                entity.ResetToProfile();
        }
    }

    /// <returns>Whether it is gone.</returns>
    public static async Task<bool> DestroyEntityAction(PlayerEntityBehaviour entity)
    {
        if (await MessageBoxPopup.ShowYesNo(DecorRemoveConfirm) != MessageBoxPopup.ButtonIds.Ok)
            return false;
        using var busy = ScreenController.LockScreen();
        await new PlayerMap.DeleteEntityRequest { id = entity.SceneId };
        entity.Despawn();
        entity.DestroyObject();
        return true;
    }

    /// <summary>A decoration flies into the shop, where it can be had again for nothing.</summary>
    /// <returns>Whether it is gone.</returns>
    public static async Task<bool> MoveToInventoryAction(PlayerEntityBehaviour entity)
    {
        using (ScreenController.LockScreen())
        {
            var item = ShopExtensions.GetItem(ShopData.Instance, entity.Data);
            await new PlayerMap.MoveToInventoryRequest { sceneId = entity.SceneId, entityData = entity.Data, trasactionData = item is ITransactionItem sold ? sold.GetTransactionData() : default };
            entity.Despawn();
            ItemStack[] stored = entity.Data is DecorData decor ? [ItemStack.FarmDecor(decor, 1)] : [];
            DropSystem.Drop(stored, entity.Object.WorldPosition, options: new() { ShowCounterLessOne = false });
            entity.DestroyObject();
        }
        if (!s_isViewedMoveWarning)
            ShowDecorWarningTooltip(entity.Data);
        s_isViewedMoveWarning = true;
        return true;
    }

    /// <summary>Tells where a decoration is now. A click leads there.</summary>
    public static void ShowDecorWarningTooltip(PlayerEntityData entityData)
    {
        if (MainScreen.Instance is not { } main)
            return;
        main.decorWarningTooltip.Show(main.ShopButton.Rect, DecorMoveToInventoryConfirm, () =>
        {
            var shop = ShopData.Instance;
            if (shop.GetPageWithItem<ShopEntityItemData>(item => entityData.Equals(item.EntityData), out int page, out int below) == null)
                page = Array.IndexOf(shop.pages, shop.decorPage);
            ScreenController.Screen<ShopScreen>().Show(new ShopScreen.Data(page, below)).Forget();
        });
    }
}

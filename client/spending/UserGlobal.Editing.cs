using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Shell;

namespace Corvane.Spending;

// Lets the player place objects on the farm, move them or put them away.
public static partial class UserGlobal
{
    static readonly Lkey DecorRemoveConfirm = "Are you sure you want to remove this decoration?";
    static readonly Lkey DecorMoveToInventoryConfirm = "The decoration is in storage now. You can find it in the shop.";

    /// <summary>Whether a tooltip has said where stored decorations are. It isn't saved: one reminder after each start of the program is fine.</summary>
    static bool s_isViewedMoveWarning;

    /// <summary>Lets the player choose a position for an object on the farm. The caller has to save the result, which is null if the player cancels.</summary>
    public static Task<EntityPositionUpdate?> EditEntity(PlayerEntityBehaviour entity, EditEntityTool.Data data) =>
        MainScreen.Instance!.EditEntity(entity, data);

    public static void StopEdit() => MainScreen.Instance?.StopEdit();

    /// <summary>Lets the player move a farm object or put it away, and saves the result.</summary>
    /// <param name="startGesture">Whether the player is already pressing the object and can drag it without a new press.</param>
    public static async Task EditEntityFull(PlayerEntityBehaviour entity, bool startGesture = true)
    {
        using var busy = entity.Lock();
        EntityPositionUpdate? update;
        try
        {
            update = await EditEntity(entity, new(startGesture: startGesture));
            if (update is { isRemove: false })
                await SavePosition(entity, update);
        }
        finally
        {
            // The object returns to its old position, unless a new one was saved.
            if (entity.Alive() is { Spawned: true })
                entity.ResetToProfile();
        }
        if (update is { destroy: true })
            await DestroyEntityAction(entity);
        else if (update is { inventory: true })
            await MoveToInventoryAction(entity);
    }

    /// <summary>Removes an object from the farm if the player confirms it. Returns whether the object is gone.</summary>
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

    /// <summary>Puts a decoration into storage, without a question, because the shop gives it back for free. Returns true when it is stored.</summary>
    public static async Task<bool> MoveToInventoryAction(PlayerEntityBehaviour entity)
    {
        using (ScreenController.LockScreen())
        {
            var item = ShopExtensions.GetItem(ShopData.Instance, entity.Data);
            await new PlayerMap.MoveToInventoryRequest
            {
                sceneId = entity.SceneId,
                entityData = entity.Data,
                trasactionData = item is ITransactionItem sold ? sold.GetTransactionData() : default
            };
            entity.Despawn();
            // This is a decoration, because the request fails for anything else.
            ItemStack[] stored = [ItemStack.FarmDecor((DecorData)entity.Data, 1)];
            DropSystem.Drop(stored, entity.Object.WorldPosition, options: new() { ShowCounterLessOne = false });
            entity.DestroyObject();
        }
        if (!s_isViewedMoveWarning)
            ShowDecorWarningTooltip(entity.Data);
        s_isViewedMoveWarning = true;
        return true;
    }

    /// <summary>Shows a tooltip at the shop button that says that a decoration is in storage. A click on it opens the decoration's page of the shop.</summary>
    public static void ShowDecorWarningTooltip(PlayerEntityData entityData)
    {
        if (MainScreen.Instance is { } main)
            main.decorWarningTooltip.Show(main.ShopButton.Rect, DecorMoveToInventoryConfirm, () =>
            {
                var (page, subpage) = ShopData.Instance.FindDecorPage(entityData);
                ScreenController.Screen<ShopScreen>().Show(new ShopScreen.Data(page, subpage)).Forget();
            });
    }

    static async Task SavePosition(PlayerEntityBehaviour entity, EntityPositionUpdate update)
    {
        using var busy = ScreenController.LockScreen();
        await new PlayerMap.EditEntityRequest { id = entity.SceneId, x = update.x, y = update.y, flip = update.flip, grass = update.grass ?? [] };
    }
}

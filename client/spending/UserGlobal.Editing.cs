using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Shell;

namespace Corvane.Spending;

// Lets the player place objects on the farm, move them or put them away.
public static partial class UserGlobal
{
    // The names are parts of the texts' keys. The second text only informs the player.
    static readonly Lkey DecorRemoveConfirm = "Are you sure you want to remove this decoration?";
    static readonly Lkey DecorMoveToInventoryConfirm = "The decoration is in storage now. You can find it in the shop.";

    /// <summary>Whether the player has been told where stored decorations are. Not saved, so the reminder appears once after each start.</summary>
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
        var choice = await MoveEntity(entity, startGesture);
        // Never true at the moment, because the edit tool has no button that removes an object for ever.
        if (choice is { destroy: true })
            await DestroyEntityAction(entity);
        else if (choice is { inventory: true })
            await MoveToInventoryAction(entity);
    }

    /// <summary>Removes an object for ever if the player confirms it. Returns whether it is gone.</summary>
    public static async Task<bool> DestroyEntityAction(PlayerEntityBehaviour entity)
    {
        var answer = await MessageBoxPopup.ShowYesNo(DecorRemoveConfirm);
        if (answer != MessageBoxPopup.ButtonIds.Ok)
            return false;
        using var busy = ScreenController.LockScreen();
        await new PlayerMap.DeleteEntityRequest { id = entity.SceneId };
        entity.Despawn();
        entity.DestroyObject();
        return true;
    }

    /// <summary>Puts a decoration into storage. Doesn't ask before, because the player can place it again for free.</summary>
    /// <returns>Always true. For other objects, the request fails with an exception.</returns>
    public static async Task<bool> MoveToInventoryAction(PlayerEntityBehaviour entity)
    {
        using (ScreenController.LockScreen())
        {
            // Analytics also get the shop's entry for the decoration.
            var sold = (ShopData.Instance.GetItem(entity.Data) as ITransactionItem)?.GetTransactionData() ?? default;
            await new PlayerMap.MoveToInventoryRequest { sceneId = entity.SceneId, entityData = entity.Data, trasactionData = sold };
            entity.Despawn();
            DropSystem.Drop([ItemStack.FarmDecor((DecorData)entity.Data, 1)], entity.Object.WorldPosition, options: new() { ShowCounterLessOne = false });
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

    /// <summary>Lets the player move an object, and saves the new position. Returns what the player has chosen to do, or null after a cancel.</summary>
    static async Task<EntityPositionUpdate?> MoveEntity(PlayerEntityBehaviour entity, bool startGesture)
    {
        try
        {
            var update = await EditEntity(entity, new(startGesture: startGesture));
            if (update is { isRemove: false })
            {
                using var busy = ScreenController.LockScreen();
                await new PlayerMap.EditEntityRequest { id = entity.SceneId, x = update.x, y = update.y, flip = update.flip, grass = update.grass ?? [] };
            }
            return update;
        }
        finally
        {
            // The object returns to its old position, unless a new one was saved.
            if (entity.Alive() is { Spawned: true })
                entity.ResetToProfile();
        }
    }
}

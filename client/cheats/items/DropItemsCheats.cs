using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Services;
using Corvane.Shell;
using Corvane.World;

namespace Cheats.Widgets;

/// <summary>Gives the player any item of the game. DropItemsCheats.SurpriseDecors.cs builds decorations in the town.</summary>
public sealed partial class DropItemsCheats() : BaseCheatWidget(weight: 8)
{
    /// <summary>Gives the player an item, and shows it flying to its counter.</summary>
    public static async Task AddItem(GameItem config, int amount)
    {
        if (amount < 1)
            return;
        // Corvane.Gui has a class of the same name.
        var stack = new ItemStack(Corvane.ItemStackExtensions.GetStackType(config), amount, config.itemId);
        await new Cheat.Award { values = [stack] };
        Drop(stack);
        AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Shows rewards flying to their counters from the centre of the view, without giving them to the player.</summary>
    public static void Drop(params ItemStack[] stacks)
    {
        if (ScreenController.Instance.Peek() is { } screen and not MainScreen)
            DropSystem.Drop(stacks, screen.Rect.ScreenAt(.5f, .5f), TooltipOverlayCanvas.Instance);
        else
            DropSystem.Drop(stacks, WorldController.Instance!.CameraController.WorldFocus);
    }

    protected override void OnDraw(DebugGui gui)
    {
        if (gui.Button("Drop Items"))
            DebugView.ShowGridWindow<AllItemsContext, GameItem>(new(), DrawCell);
    }

    /// <summary>Draws the controls below an item. In most categories, these are a field for the amount and a button.</summary>
    void DrawCell(DebugGui gui, string category, GameItem item, AllItemsContext context)
    {
        if (category == AllItemsContext.SurpriseDecors)
            DrawSurpriseDecor(gui, (CitySurpriseDecorSlotData)item);
        else if (category == AllItemsContext.FarmDecors)
            DrawDropButton(gui, () => SpawnFarmDecor((DecorData)item));
        else if (category == AllItemsContext.Avatars)
            DrawAvatar(gui, (AvatarData)item);
        else
        {
            using var row = gui.Row();
            int amount = gui.IntField(context.AmountByItem.GetValueOrDefault(item, 1), FieldWidth);
            context.AmountByItem[item] = amount;
            DrawDropButton(gui, () => AddItem(item, amount));
        }
    }

    /// <summary>Gives the player a decoration for the farm, and lets the player place it at once.</summary>
    static async Task SpawnFarmDecor(DecorData decor)
    {
        await new Cheat.Award { values = [ItemStack.FarmDecor(decor, 1)] };
        await ScreenController.LeaveFor(() =>
            ShopData.Instance.GetItem(decor)!.Spawn(ShopScreen.DefaultItemPosition, fromInventory: true, isPositionFix: true));
    }

    void DrawAvatar(DebugGui gui, AvatarData avatar)
    {
        if (Inventory.InstanceReadonly.GetAvailableAvatars().Contains(avatar))
            gui.Text("In stock", new Color(0, 1, 0, 1));
        else
            DrawDropButton(gui, () => AddItem(avatar, 1));
    }

    void DrawDropButton(DebugGui gui, Func<Task> drop)
    {
        if (CheatButton(gui, "Drop"))
            drop().Forget();
    }
}

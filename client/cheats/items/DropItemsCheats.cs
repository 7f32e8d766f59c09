using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Services;
using Corvane.Shell;
using Corvane.Town;
using Corvane.World;

namespace Cheats.Widgets;

/// <summary>Gives the player any item of the game.</summary>
public sealed class DropItemsCheats() : BaseCheatWidget(weight: 8)
{
    /// <summary>The colours for common, rare, unique and gorgeous decorations of the town.</summary>
    static readonly Color[] RarityColors = [Color.White, new(.4f, 1, .4f, 1), new(.5f, .6f, 1, 1), new(1, .4f, 1, 1)];

    /// <summary>Gives the player an item, and shows it flying to its counter.</summary>
    public static async Task AddItem(GameItem config, int amount)
    {
        if (amount < 1)
            return;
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

    /// <summary>Draws the controls below an item. They depend on the category that is open in the window.</summary>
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

    /// <summary>Draws a button that builds a decoration in the town, or says why that isn't possible.</summary>
    void DrawSurpriseDecor(DebugGui gui, CitySurpriseDecorSlotData decor)
    {
        var lots = PlayerCity.InstanceReadonly.slots.GetAllByData(decor).Select(entry => (PlayerCitySlotSurpriseDecor)entry.slot);
        var color = RarityColors[(int)decor.rarity];
        if (!CityData.Instance.IsOnScene(decor))
            gui.Text("No slot");
        else if (lots.All(lot => lot.GetRequirement() != null))
            gui.Text("Locked", color);
        else if (lots.Any(lot => lot.IsBuilt))
            gui.Text("Built", color);
        else if (CheatButton(gui, "Build"))
            BuildSurpriseDecor(decor).Forget();
    }

    /// <summary>Builds a decoration, and moves the camera to it.</summary>
    static async Task BuildSurpriseDecor(CitySurpriseDecorSlotData decor)
    {
        await new Cheat.BuildSurpriseDecor { decorData = decor };
        // The decoration is built, but on an expedition, for example, the town isn't loaded. RootCheats is the console's panel with all cheats.
        if (GameScenePlayerCity.Get()?.GetSlot(decor.itemId) is not SurpriseDecorBehaviour lot)
            throw new InvalidOperationException("Something went wrong in RootCheats :(");
        await lot.UpdateFromProfile();
        await WorldController.Instance!.CameraController.MoveCameraTo(lot.Object.WorldPosition);
    }

    /// <summary>Gives the player a decoration for the farm, and lets the player place it at once.</summary>
    static async Task SpawnFarmDecor(DecorData decor)
    {
        await new Cheat.Award { values = [ItemStack.FarmDecor(decor, 1)] };
        await ScreenController.LeaveFor(() =>
            ShopData.Instance.GetItem(decor)!.Spawn(ShopScreen.DefaultItemPosition, fromInventory: true, isPositionFix: true));
    }
}

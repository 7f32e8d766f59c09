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

    void DrawCell(DebugGui gui, string category, GameItem item, AllItemsContext context)
    {
        if (item is CitySurpriseDecorSlotData surpriseDecor)
            DrawSurpriseDecor(gui, surpriseDecor);
        else if (item is AvatarData avatar && Inventory.InstanceReadonly.GetAvailableAvatars().Contains(avatar))
            gui.Text("In stock", new Color(0, 1, 0, 1));
        else if (item is AvatarData)
            DrawDropButton(gui, () => AddItem(item, 1));
        // The decorations in this category are placed on the farm at once. In the others, the player gets them for later.
        else if (item is DecorData farmDecor && category == AllItemsContext.FarmDecors)
            DrawDropButton(gui, () => SpawnFarmDecor(farmDecor));
        else
        {
            using var row = gui.Row();
            int amount = gui.IntField(context.AmountByItem.GetValueOrDefault(item, 1), FieldWidth);
            context.AmountByItem[item] = amount;
            DrawDropButton(gui, () => AddItem(item, amount));
        }
    }

    void DrawDropButton(DebugGui gui, Func<Task> drop)
    {
        if (CheatButton(gui, "Drop"))
            drop().Forget();
    }

    void DrawSurpriseDecor(DebugGui gui, CitySurpriseDecorSlotData decor)
    {
        if (!CityData.Instance.IsOnScene(decor))
        {
            gui.Text("No slot");
            return;
        }
        var slots = PlayerCity.InstanceReadonly.slots.GetAllByData(decor).Select(entry => (PlayerCitySlotSurpriseDecor)entry.slot).ToList();
        var color = decor.rarity switch
        {
            CitySurpriseDecorSlotData.Rarity.Rare => new Color(.4f, 1, .4f, 1),
            CitySurpriseDecorSlotData.Rarity.Unique => new Color(.5f, .6f, 1, 1),
            CitySurpriseDecorSlotData.Rarity.Gorgeous => new Color(1, .4f, 1, 1),
            _ => Color.White,
        };
        if (slots.TrueForAll(slot => slot.GetRequirement() != null))
            gui.Text("Locked", color);
        else if (slots.Exists(slot => slot.IsBuilt))
            gui.Text("Built", color);
        else if (CheatButton(gui, "Build"))
            BuildSurpriseDecor(decor).Forget();
    }

    static async Task BuildSurpriseDecor(CitySurpriseDecorSlotData decor)
    {
        await new Cheat.BuildSurpriseDecor { decorData = decor };
        // The town may not be loaded. RootCheats, which the message names, is the console's panel with all cheats.
        if (GameScenePlayerCity.Get()?.GetSlot(decor.itemId) is not SurpriseDecorBehaviour slot)
            throw new InvalidOperationException("Something went wrong in RootCheats :(");
        await slot.UpdateFromProfile();
        await WorldController.Instance!.CameraController.MoveCameraTo(slot.Object.WorldPosition);
    }

    /// <summary>Gives the player a decoration for the farm, and lets the player place it at once.</summary>
    static async Task SpawnFarmDecor(DecorData decor)
    {
        await new Cheat.Award { values = [ItemStack.FarmDecor(decor, 1)] };
        await ScreenController.LeaveFor(() =>
            ShopData.Instance.GetItem(decor)!.Spawn(ShopScreen.DefaultItemPosition, fromInventory: true, isPositionFix: true));
    }
}

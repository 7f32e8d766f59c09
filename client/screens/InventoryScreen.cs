/*
 * Lists the goods in stock as a scrolling grid above a bar that shows how full the storage is. The
 * constructor reads the inventory once, so the screen shows the amounts from the moment it was
 * created. If the configuration has a next storage level, a button leads through Upgrade to a
 * BuildScreen, which sends the upgrade request.
 */
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui;

/// <summary>All that lies in the barn, and its next enlargement.</summary>
public sealed class InventoryScreen : StallScreen
{
    static readonly Lkey Barn = "Barn";
    static readonly Lkey Enlarge = "Enlarge";
    static readonly Lkey<int> Room = "Room for [value]";

    public InventoryScreen() : base(Barn, StallWindow.Events)
    {
        var wallet = Inventory.InstanceReadonly;
        var goods = new Panel { With = [new Grid { CellSize = new(150, 168), Gap = new(18, 20), Align = new(.5f, 1), Padding = new(20, 26) }] };
        foreach (var stack in wallet.GetItems<ItemData>().Where(stack => stack.amount > 0))
            goods.Object.AddChild(new ItemTile(stack.GetIcon()) { Count = $"{stack.amount}" });
        Content.Object.AddChild(new Panel
        {
            With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 28 } }],
            Rect = { Anchor = Anchor.Fill, Margins = new(22, 4, 22, 150) },
            Children = [new ScrollView { Vertical = true, With = [new TouchArea()], Content = goods.Rect, Rect = { Anchor = Anchor.Fill, Margins = 6 } }],
        });

        // The cast keeps the fraction: 30 of 40 gives 0.75, where dividing whole numbers would
        // give 0.
        var fill = new Bar(Tone.Leaf, 48) { Value = wallet.storage / (float)wallet.storageLimit, Text = $"{wallet.storage}/{wallet.storageLimit}", Rect = { Anchor = Anchor.BottomLeft, Position = new(40, 56), Size = new(900, 48) } };
        Content.Object.AddChild(fill);
        // At the highest level there is no next entry, so the bar stays and the button is left
        // out.
        if (GlobalConfigs.Instance.storage.At(wallet.storageLevel + 1) is not { } next)
            return;
        Content.Object.AddChild(new BlockButton(Tone.Leaf, Enlarge.ToString(), 28)
        {
            Icon = "hammer",
            FontSize = 38,
            Clicked = () => Upgrade(next).Forget(),
            Rect = { Anchor = Anchor.BottomRight, Position = new(-40, 28), Size = new(420, 100) },
        });
    }

    async Task Upgrade(StorageLevelData next)
    {
        // Wait until this screen is gone before showing the next one.
        await ScreenController.Instance.PopScreen(this);
        await ScreenController.Instance.Show(new BuildScreen(Barn, "farmBarn", [("warehouse", Room[next.storageLimit])], next.cost, async () => await new Inventory.UpgradeStorage()));
    }
}

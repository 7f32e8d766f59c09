using Corvane.Gui.Shell;
using Corvane.Gui.Town;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Network;

namespace Corvane.Gui.Farm;

/// <summary>All that lies in the barn, and its next enlargement.</summary>
public sealed class InventoryScreen : StallScreen, IScreenSetup
{
    static readonly Lkey Barn = "Barn";
    static readonly Lkey Enlarge = "Enlarge";
    static readonly Lkey<int> Room = "Room for [value]";

    readonly Panel _goods = new() { With = [new Grid { CellSize = new(150, 168), Gap = new(18, 20), Align = new(.5f, 1), Padding = new(20, 26) }] };
    readonly Bar _fill = new(Tone.Leaf, 48) { Rect = { Anchor = Anchor.BottomLeft, Position = new(40, 56), Size = new(900, 48) } };
    readonly BlockButton _enlarge = new BlockButton(Tone.Leaf, radius: 28) { Icon = "hammer", FontSize = 38, Rect = { Anchor = Anchor.BottomRight, Position = new(-40, 28), Size = new(420, 100) } }.Localized(Enlarge);

    readonly ProgressBar _room;

    public InventoryScreen() : base(Barn, StallWindow.Events)
    {
        _room = new(_fill);
        _enlarge.Clicked = () => Upgrade().Forget();
        Content.Object.AddChild(new Panel
        {
            With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 28 } }],
            Rect = { Anchor = Anchor.Fill, Margins = new(22, 4, 22, 150) },
            Children = [new ScrollView { Vertical = true, With = [new TouchArea()], Content = _goods.Rect, Rect = { Anchor = Anchor.Fill, Margins = 6 } }],
        });
        Content.Object.AddChild(_fill);
        Content.Object.AddChild(_enlarge);
    }

    public override ScreenType screenType => ScreenType.Inventory;

    static Inventory Wallet => Inventory.InstanceReadonly;

    /// <summary>Null when the barn can't get larger.</summary>
    static StorageLevelData? Next => GlobalConfigs.Instance.storage.At(Wallet.storageLevel + 1);

    public Task Setup()
    {
        _goods.Object.DestroyChildren();
        foreach (var stack in Wallet.GetItems<ItemData>().Where(stack => stack.amount > 0))
            _goods.Object.AddChild(new ItemTile(stack.GetIcon()) { Count = $"{stack.amount}" });
        _room.SetProgress(Wallet.storage, Wallet.storageLimit);
        _fill.Tone = Counter.GetTone(Wallet.storage / (float)Wallet.storageLimit);
        _enlarge.Object.Active = Next != null;
        return Task.CompletedTask;
    }

    async Task Upgrade()
    {
        if (Next is not { } next)
            return;
        await ScreenController.Instance.PopScreen(this);
        await ScreenController.Screen<BuildScreen>().Show(
            new BuildScreen.Data(Barn, "farmBarn", [("warehouse", Room[next.storageLimit])], next.cost, async () => await new Inventory.UpgradeStorage()));
    }
}

using Corvane.Gui.Spending;

namespace Corvane.Gui.Farm;

/// <summary>Shows how full the barn is, as a silo, and sells the next upgrade of the barn.</summary>
public sealed class BarnStorage : UIComponent
{
    public const float Width = 216;
    const float SiloWidth = 150;

    readonly Bar _silo = new(Tone.Leaf, SiloWidth, isVertical: true);
    readonly Label _stored = Lettering.Outlined("", 56), _limit = Lettering.Outlined("", 30), _more = Lettering.Plain("", 26);

    /// <summary>The additional space after the next upgrade, above the button that buys the upgrade.</summary>
    readonly Column _nextLevel = new() { Gap = 28, Align = new(.5f, 1) };

    public BarnStorage()
    {
        UpgradeButton.Clicked = () => Upgrade(Object.GetAbove<UIScreen>()!).Forget();
        // A mark for each quarter of the silo.
        foreach (float share in (float[])[.25f, .5f, .75f])
        {
            var acrossSilo = new Anchor(new(0, share), new(1, share), new(.5f));
            _silo.Add(new PlateShape(Palette.Wood.Lip.Fade(.35f), 3).Drawn().Sized(height: 7).In(acrossSilo));
        }
        _silo.Add(_stored.On(Anchor.Center, y: 14), _limit.On(Anchor.Center, y: -34), Icons.Image("siloRoof", 206).On(Anchor.Top, y: -51));
        _nextLevel.Add(new Pill(40, Icons.Inline("warehouse", 44), _more), UpgradeButton.Sized(Width, 94));
        With = [new Column { Gap = 34, Align = new(.5f, 1) }];
        Children = [_silo.Sized(SiloWidth, 436), _nextLevel];
    }

    /// <summary>The next upgrade of the barn, or null if the barn has reached its maximum size.</summary>
    public static StorageLevelData? NextLevel => GlobalConfigs.Instance.storage.At(Inventory.InstanceReadonly.storageLevel + 1);

    /// <summary>The number of items that the barn can hold after the next upgrade.</summary>
    public static int NextLimit => Inventory.GetStorageLimit(Inventory.InstanceReadonly.storageLevel + 1);

    public BlockButton UpgradeButton { get; } = new BlockButton(Tone.Leaf, radius: 26) { FontSize = 36 }.Localized(InventoryScreen.Enlarge);

    /// <summary>Shows what the next upgrade of the barn costs, and buys it if the player agrees. Does nothing if there is no next upgrade.</summary>
    /// <param name="screen">The current screen. It is locked during the purchase.</param>
    public static async Task Upgrade(UIScreen screen)
    {
        if (NextLevel is not { } next)
            return;
        using var busy = screen.Lock();
        var needs = new NeedResourcesPopup.PopupData(
            next.cost, LocationType.Barn, InventoryScreen.InventoryUpgrade, InventoryScreen.MissingTip, InventoryScreen.InventoryUpgradeBtn);
        bool isConfirmed = await ScreenController.Screen<NeedResourcesPopup>().Show(needs).WaitForResult<NeedResourcesPopup, bool>();
        if (!isConfirmed)
            return;
        next.cost.PlaySpendResources();
        await new Inventory.UpgradeStorage();
    }

    public void Refresh()
    {
        var stock = Inventory.InstanceReadonly;
        float share = stock.storage / (float)stock.storageLimit;
        _silo.Value = share;
        _silo.Tone = Counter.GetTone(share);
        _stored.Text = $"{stock.storage}";
        _limit.Localized(InventoryScreen.Of[stock.storageLimit]);
        _nextLevel.Object.Active = NextLevel != null;
        _more.Text = $"+{NextLimit - stock.storageLimit}";
    }
}

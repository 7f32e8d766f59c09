using Corvane.Events;
using Corvane.Gui.Spending;
using Corvane.Services;
using Corvane.Spending;
using Corvane.Tutorials;

namespace Corvane.Gui.Farm;

/// <summary>Opens when the barn is full. Offers to enlarge it, or leads to the barn if it has its maximum size.</summary>
public sealed class InventoryUpgradeScreen : UIScreen, IScreenSetup<LocationType>
{
    const float Width = 860, Height = 600, PriceHeight = 200;

    static readonly Lkey Full = "The barn is full";
    static readonly Lkey<int, int> MoreRoom = "Orders make room. So does a larger barn: [1] things instead of [0].";
    static readonly Lkey SellSomething = "It can't get any larger. Sell something to make room.";
    static readonly Lkey ToTheBarn = "To the barn";

    readonly Popup _popup = new Popup("", Width, Height).Titled(Full);
    readonly Label _tip = Lettering.Sentence("", 34).Centred();
    readonly SimpleList _upgradeCost = new() { prefab = () => new NeedItemStackFull(150), With = [new Row { Gap = 36, Align = new(.5f) }] };

    /// <summary>Whether this screen has already marked the bank's offers for a larger barn as new, which it does only once.</summary>
    bool _barnToolTipViewed;

    public InventoryUpgradeScreen()
    {
        UpgradeButton = new(Tone.Leaf, radius: 30) { FontSize = 42, Clicked = () => OnClickUpgrade().Forget() };
        _popup.Closing = Close;
        _popup.Content.Add(
            _tip.Around(416, 118, 720, 110),
            _upgradeCost.Around(416, 290, 780, 180),
            UpgradeButton.Sized(500, 104).In(Anchor.Bottom, new(0, 0, 0, 24)));
        Children = [_popup];
        SubscribeWhenActive(ShowCost).To<Inventory>();
    }

    public override ScreenType screenType => ScreenType.InventoryUpgrade;

    public BlockButton UpgradeButton { get; }

    public Task Setup(LocationType location)
    {
        _barnToolTipViewed = _barnToolTipViewed || ViewedOffers.MarkBarnOffersAsNew();
        _popup.Object.Active = true;
        ShowCost();
        var next = InventoryScreen.NextLevel;
        UpgradeButton.Localized(next == null ? ToTheBarn : GlobalKeys.Upgrade);
        _popup.Rect.Size = new(Width, next == null ? Height - PriceHeight : Height);
        _tip.Localized(next == null ? SellSomething : MoreRoom[Inventory.InstanceReadonly.storageLimit, InventoryScreen.NextLimit]);
        AnalyticsEvent.BarnFullWindow(Inventory.InstanceReadonly.storageLevel, location).ClientTrack();
        InventoryFullTutorial.Start().Forget();
        return Task.CompletedTask;
    }

    /// <summary>Shows the required materials and how many the player has. Does nothing during a purchase, so that spent materials don't look missing.</summary>
    void ShowCost()
    {
        if (Locked)
            return;
        var cost = InventoryScreen.NextLevel?.cost ?? [];
        _upgradeCost.SetData(cost);
        UpgradeButton.SetToneFor(cost);
    }

    /// <summary>Buys the upgrade if the player has all materials. Otherwise shows how to get the missing ones. Opens the barn if no upgrade is left.</summary>
    async Task OnClickUpgrade()
    {
        if (InventoryScreen.NextLevel is not { } next)
        {
            Close();
            await ScreenController.Screen<InventoryScreen>().Show();
            return;
        }
        if (Inventory.InstanceReadonly.Enough(next.cost))
        {
            using (Lock())
                await UserGlobal.SendRequestIfEnough(next.cost, new Inventory.UpgradeStorage(), LocationType.Barn);
            Close();
            return;
        }
        _popup.Object.Active = false;
        try
        {
            await InventoryScreen.Upgrade(this);
        }
        catch
        {
            _popup.Object.Active = true;
            throw;
        }
        Close();
    }
}

using Corvane.Events;
using Corvane.Gui.Spending;
using Corvane.Services;
using Corvane.Spending;
using Corvane.Tutorials;

namespace Corvane.Gui.Farm;

/// <summary>Opens when the barn is full. Offers to enlarge it, or leads to the barn if it has its maximum size.</summary>
public sealed class InventoryUpgradeScreen : PopupScreen, IScreenSetup<LocationType>
{
    const float Width = 860, Height = 600, HeightWithoutCost = 400;

    static readonly Lkey Full = "The barn is full";
    static readonly Lkey<int, int> MoreRoom = "Orders make room. So does a larger barn: [1] things instead of [0].";
    static readonly Lkey SellSomething = "It can't get any larger. Sell something to make room.";
    static readonly Lkey ToTheBarn = "To the barn";

    readonly Label _tip = Lettering.Sentence("", 34).Centred();
    readonly SimpleList _upgradeCost = new() { prefab = () => new NeedItemStackFull(150), With = [new Row { Gap = 36, Align = new(.5f) }] };

    /// <summary>Whether the bank's offers for a larger barn have been marked as new. This happens only once, although the barn can be full again.</summary>
    bool _barnToolTipViewed;

    public InventoryUpgradeScreen() : base(Full, Width, Height)
    {
        UpgradeButton = new(Tone.Leaf, radius: 30) { FontSize = 42, Clicked = () => OnClickUpgrade().Forget() };
        Content.Add(
            _tip.Sized(720, 110).On(Anchor.Top, y: 118),
            _upgradeCost.Sized(780, 180).On(Anchor.Top, y: 290),
            UpgradeButton.Sized(500, 104).In(Anchor.Bottom, new(0, 0, 0, 24)));
        SubscribeWhenActive(ShowCost).To<Inventory>();
    }

    public override ScreenType screenType => ScreenType.InventoryUpgrade;

    public BlockButton UpgradeButton { get; }

    /// <param name="location">Where the player needed the space, for analytics.</param>
    public Task Setup(LocationType location)
    {
        if (!_barnToolTipViewed)
            _barnToolTipViewed = ViewedOffers.MarkBarnOffersAsNew();
        bool canGrow = BarnStorage.NextLevel != null;
        Popup.Rect.Size = new(Width, canGrow ? Height : HeightWithoutCost);
        _tip.Localized(canGrow ? MoreRoom[Inventory.InstanceReadonly.storageLimit, BarnStorage.NextLimit] : SellSomething);
        UpgradeButton.Localized(canGrow ? GlobalKeys.Upgrade : ToTheBarn);
        ShowCost();
        AnalyticsEvent.BarnFullWindow(Inventory.InstanceReadonly.storageLevel, location).ClientTrack();
        InventoryFullTutorial.Start().Forget();
        return Task.CompletedTask;
    }

    /// <summary>Shows the required materials and how many the player has. Does nothing during a purchase, so that spent materials don't look missing.</summary>
    void ShowCost()
    {
        if (Locked)
            return;
        var cost = BarnStorage.NextLevel?.cost ?? [];
        _upgradeCost.SetData(cost);
        UpgradeButton.SetToneFor(cost);
    }

    /// <summary>Sells the upgrade, or opens the barn if no upgrade is left. This screen closes even if the player buys nothing.</summary>
    async Task OnClickUpgrade()
    {
        if (BarnStorage.NextLevel is not { } next)
        {
            Close();
            await ScreenController.Screen<InventoryScreen>().Show();
        }
        else if (Inventory.InstanceReadonly.Enough(next.cost))
        {
            using (Lock())
                await UserGlobal.SendRequestIfEnough(next.cost, new Inventory.UpgradeStorage(), LocationType.Barn);
            Close();
        }
        else
            await BuyWithMissingMaterials();
    }

    /// <summary>Replaces this popup with one that sells the upgrade together with the missing materials.</summary>
    async Task BuyWithMissingMaterials()
    {
        Popup.Object.Active = false;
        // Shows the popup again after "await this", when the screen has closed. After an error, the screen stays open and needs its popup at once.
        using var end = new Finally(() => Popup.Object.Active = true);
        await BarnStorage.Upgrade(this);
        Close();
        await this;
    }
}

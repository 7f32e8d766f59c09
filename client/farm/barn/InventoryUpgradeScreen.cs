using Corvane.Events;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Tutorials;

namespace Corvane.Gui.Farm;

/// <summary>The barn is full. It can be enlarged at once, or made emptier.</summary>
public sealed class InventoryUpgradeScreen : UIScreen, IScreenSetup<LocationType>
{
    static readonly Lkey Full = "The barn is full";
    static readonly Lkey<int, int> MoreRoom = "Orders make room. So does a larger barn: [1] things instead of [0].";
    static readonly Lkey SellSomething = "It can't get any larger. Sell something to make room.";

    readonly Popup _popup = new("", 860, 600);
    readonly Label _tip = Lettering.Sentence("", 34).Centred();
    readonly SimpleList _upgradeCost = new() { prefab = () => new NeedItemStackFull(150), With = [new Row { Gap = 36, Align = new(.5f) }] };

    /// <summary>The player has been told of offers that would help.</summary>
    bool _barnToolTipViewed;

    public InventoryUpgradeScreen()
    {
        UpgradeButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 42, IgnoresDoubleClicks = true, Clicked = () => OnClickUpgrade().Forget() };
        _popup.Board.Localized(Full);
        _popup.Closing = Close;
        _popup.Content.Add(_tip.Around(416, 118, 720, 110), _upgradeCost.Around(416, 290, 780, 180), UpgradeButton.Around(416, 478, 500, 104));
        Children = [_popup];
    }

    public override ScreenType screenType => ScreenType.InventoryUpgrade;

    public BlockButton UpgradeButton { get; }

    public Task Setup(LocationType location)
    {
        _barnToolTipViewed = _barnToolTipViewed || ViewedOffers.AnnounceForBarn();
        _popup.Object.Active = true;
        var next = InventoryScreen.NextLevel;
        _upgradeCost.SetData(next?.cost ?? []);
        UpgradeButton.SetToneFor(next?.cost ?? []);
        UpgradeButton.Localized(next == null ? GlobalKeys.Ok : GlobalKeys.Upgrade);
        _tip.Localized(next == null ? SellSomething : MoreRoom[Inventory.InstanceReadonly.storageLimit, next.storageLimit]);
        AnalyticsEvent.BarnFullWindow(Inventory.InstanceReadonly.storageLevel, location).ClientTrack();
        InventoryFullTutorial.Start().Forget();
        return Task.CompletedTask;
    }

    /// <summary>The list of what it takes comes in its place.</summary>
    async Task OnClickUpgrade()
    {
        _popup.Object.Active = InventoryScreen.NextLevel == null;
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

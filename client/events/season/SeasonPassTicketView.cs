using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Events;

/// <summary>The panel of the golden pass, with an important award of the season and the button that buys the pass.</summary>
public sealed class SeasonPassTicketView : UIComponent, ICounter
{
    const float Width = 262, Height = 404;

    static readonly Lkey GoldenSide = "The Golden Side";
    static readonly Lkey Yours = "It's yours!";

    readonly UIComponent _passPanelDone, _check = Badge.Check(26);
    readonly Image _pass = Icons.Image("seasonTicket", 132);

    /// <param name="buy">Called for a click on the button with the price.</param>
    /// <param name="show">Called for a click on the award.</param>
    public SeasonPassTicketView(Action buy, Action<SeasonPassProgress.SearchAwardData> show)
    {
        Rect.Size = new(Width, Height);
        var name = Lettering.Plain("", 32).Localized(GoldenSide).Centred();
        name.MinFontSize = 20;
        _pass.Object.Angles = new(0, 0, 8);
        BuyButton = new BlockButton(Tone.Honey, radius: 24) { FontSize = 42, Clicked = buy };
        Stand = new() { Clicked = show };
        _passPanelDone = Lettering.Plain("", 38, Tone.Honey.Ink).Localized(Yours).Centred().Around(Width / 2, 344, 230, 50);
        With = [new ShapeImage { Shape = new BlockShape(SeasonPassAwardGoldenView.Gold, 28, 8) }];
        this.Add(
            name.Around(Width / 2, 38, 240, 40),
            Stand.At(0, 50),
            _pass.Around(66, 246),
            _check.Around(112, 204),
            _passPanelDone,
            BuyButton.At(16, 292, Width - 32, 88));
    }

    public SeasonPassStandView Stand { get; }

    /// <summary>The button that buys the golden pass for real money.</summary>
    public BlockButton BuyButton { get; }

    public void SetView(SeasonPassProgress season)
    {
        Stand.SetData(season);
        bool hasPass = season.HasGoldenPass;
        _passPanelDone.Object.Active = _check.Object.Active = hasPass;
        BuyButton.Object.Active = !hasPass;
        BankPackage.SetPackageCost(BuyButton, season.data.simpleOffer?.productId ?? "");
    }

    /// <summary>Returns whether a reward flies to this panel. Only golden passes do.</summary>
    bool ICounter.IsTarget(ItemStack stack) => stack.itemId != ItemId.None && stack.itemId == SeasonPass.InstanceReadonly.progress?.data.goldenPassItem.itemId;

    void IDropTarget.EndFly(ItemStack stack) => DropSystem.GetPunchTween(_pass.Object);

    Vector2 IDropTarget.GetFlyDestination() => _pass.Rect.ScreenAt(.5f, .5f);
}

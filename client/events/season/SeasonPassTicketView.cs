using Corvane.Gui.Shell;
using Corvane.Gui.Spending;

namespace Corvane.Gui.Events;

/// <summary>The panel of the golden pass, with an important award of the season and the button that buys the pass.</summary>
public sealed class SeasonPassTicketView : UIComponent, ICounter
{
    /// <summary>The centre of the ticket, from the top left. The ticket overlaps the lower left corner of the award.</summary>
    const float TicketX = 66, TicketY = 246;

    static readonly Lkey GoldenSide = "The Golden Side";
    static readonly Lkey Yours = "It's yours!";

    readonly Image _ticket = Icons.Image("seasonTicket", 132);

    /// <summary>Shown when the player has the pass: a check mark on the ticket, and a text instead of the button.</summary>
    readonly Panel _passPanelDone = new();

    /// <param name="buy">Called for a click on the button with the price.</param>
    /// <param name="show">Called for a click on the award.</param>
    public SeasonPassTicketView(Action buy, Action<SeasonPassProgress.SearchAwardData> show)
    {
        Rect.Size = new(262, 404);
        _ticket.Object.Angles = new(0, 0, 8);
        BuyButton = new BlockButton(Tone.Honey, radius: 24) { FontSize = 42, Clicked = buy };
        Stand = new() { Clicked = show };
        _passPanelDone.Add(
            Badge.Check(26).On(Anchor.TopLeft, TicketX + 46, TicketY - 42),
            Lettering.Plain("", 38, Tone.Honey.Ink).Localized(Yours).Centred().Sized(230, 50).On(Anchor.Bottom, y: 60));
        With = [new ShapeImage { Shape = new BlockShape(SeasonPassAwardGoldenView.Gold, 28, 8) }];
        Children =
        [
            Lettering.Plain("", 32).Localized(GoldenSide).Centred(smallest: 20).Sized(240, 40).On(Anchor.Top, y: 38),
            Stand.In(Anchor.TopLeft, new(0, 50, 0, 0)),
            _ticket.On(Anchor.TopLeft, TicketX, TicketY),
            _passPanelDone.In(Anchor.Fill),
            BuyButton.Sized(height: 88).In(Anchor.FillBottom, new(16, 0, 16, 24))
        ];
    }

    /// <summary>The view of the important award.</summary>
    public SeasonPassStandView Stand { get; }

    public BlockButton BuyButton { get; }

    public void SetView(SeasonPassProgress season)
    {
        Stand.SetData(season);
        _passPanelDone.Object.Active = season.HasGoldenPass;
        BuyButton.Object.Active = !season.HasGoldenPass;
        // If the season doesn't sell the pass on its own, there is no price, and the button shows "???".
        BankPackage.SetPackageCost(BuyButton, season.data.simpleOffer?.productId ?? "");
    }

    // A golden pass that the player gets flies to the ticket, which then grows and shrinks once.
    bool ICounter.IsTarget(ItemStack stack) => stack.itemId != ItemId.None && stack.itemId == SeasonPass.InstanceReadonly.progress?.data.goldenPassItem.itemId;

    void IDropTarget.EndFly(ItemStack stack) => DropSystem.GetPunchTween(_ticket.Object);

    Vector2 IDropTarget.GetFlyDestination() => _ticket.Rect.ScreenAt(.5f, .5f);
}

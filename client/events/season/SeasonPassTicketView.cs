using Corvane.Kit;
using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>What the golden side is for: its best award, and the ticket to it.</summary>
public sealed class SeasonPassTicketView : UIComponent
{
    const float Width = 262, Height = 404;

    static readonly Lkey GoldenSide = "The Golden Side";
    static readonly Lkey Yours = "It's yours!";

    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly Amount _stage = new("riverLantern", "", 30);
    readonly UIComponent _passPanelDone, _check = Badge.Check(26);

    public SeasonPassTicketView(Action buy)
    {
        Rect.Size = new(Width, Height);
        var name = Lettering.Plain("", 32).Localized(GoldenSide).Centred();
        name.MinFontSize = 20;
        var ticket = Icons.Image("seasonTicket", 132).Around(66, 246);
        ticket.Object.Angles = new(0, 0, 8);
        BuyButton = new BlockButton(Tone.Honey, radius: 24) { FontSize = 42, IgnoresDoubleClicks = true, Clicked = buy };
        _passPanelDone = Lettering.Plain("", 38, Tone.Honey.Ink).Localized(Yours).Centred().Around(Width / 2, 344, 230, 50);
        With = [new ShapeImage { Shape = new BlockShape(SeasonPassAwardView.Gold, 28, 8) }];
        this.Add(name.Around(Width / 2, 38, 240, 40), _icon.Around(Width / 2, 160, 220, 220), ticket, new Pill(48, _stage).Around(Width - 60, 248), _check.Around(112, 204), _passPanelDone, BuyButton.At(16, 292, Width - 32, 88));
    }

    /// <summary>Costs real money.</summary>
    public BlockButton BuyButton { get; }

    public void SetView(SeasonPassProgress season)
    {
        var stages = season.data.awardsData.awards;
        int best = Array.FindLastIndex(stages, pack => pack.goldenAward is { isPerk: false, stand.enabled: true });
        if (best >= 0)
            _icon.Sprite = stages[best].goldenAward.award.ConfigAward.GetIconSprite();
        _stage.Text = $"{best}";
        bool hasPass = season.HasGoldenPass;
        _passPanelDone.Object.Active = _check.Object.Active = hasPass;
        BuyButton.Object.Active = !hasPass && season.data.simpleOffer != null;
        if (season.data.simpleOffer is { } offer)
            BuyButton.Text = IAPManager.Instance.GetProduct(offer)?.LocalizedPriceString ?? "???";
    }
}

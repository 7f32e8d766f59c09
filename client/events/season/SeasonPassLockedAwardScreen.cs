/*
 * Lays out the award and its diamond compensation side by side in the constructor, with empty
 * texts that Setup fills in for one particular award. The screen only reports the player's choice
 * through its result and grants nothing itself, so whoever opens it must act on that result.
 */
namespace Corvane.Gui.Events;

/// <summary>Shown for an award that the player can't use yet. The player can take diamonds instead, or wait. The result is true for diamonds.</summary>
public sealed class SeasonPassLockedAwardScreen : PopupScreen, IScreenSetup<SeasonPassRewardsTab.AwardStackData>
{
    static readonly Lkey Header = "Not yet";
    static readonly Lkey<int> OfUse = "You can use this from level [0]. Take diamonds instead, or let it wait?";
    static readonly Lkey TakeDiamonds = "Take diamonds";
    static readonly Lkey Wait = "Let it wait";

    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _valueText = Lettering.Outlined("", 44);
    readonly Label _cashText = Lettering.Outlined("", 44);
    readonly Label _levelText = Lettering.Sentence("", 32).Centred(1.25f);

    public SeasonPassLockedAwardScreen() : base(Header, 960, 620)
    {
        // The only place that passes true as the result. The other button closes without passing
        // one.
        GetButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 38, Clicked = () => CloseWithResult(true) }.Localized(TakeDiamonds);
        CancelButton = new BlockButton(Tone.Milk, radius: 30) { FontSize = 38, Clicked = Close }.Localized(Wait);
        var award = Disc(_icon.Sized(180, 180), _valueText);
        var diamonds = Disc(Icons.Image("cash", 180), _cashText);
        var exchange = new Row { Gap = 64, Align = new(.5f), Children = [award, new Glyph("next", 64) { Color = Palette.Mocha }, diamonds] };
        var buttons = new Row { Gap = 32, Align = new(.5f), Children = [CancelButton.Sized(390, 96), GetButton.Sized(390, 96)] };
        Content.Add(
            exchange.Sized(height: 220).In(Anchor.FillTop, new(0, 80, 0, 0)),
            _levelText.Sized(800, 100).In(Anchor.Top, new(0, 324, 0, 0)),
            buttons.Sized(height: 96).In(Anchor.FillBottom, new(0, 0, 0, 24)));
    }

    /// <summary>Takes the diamonds.</summary>
    public BlockButton GetButton { get; }

    /// <summary>Closes the screen. The player can take the award later.</summary>
    public BlockButton CancelButton { get; }

    /// <summary>
    /// Sets the texts first, because they need no loading, and then waits for the picture. The
    /// returned task therefore completes only once the sprite has loaded.
    /// </summary>
    public async Task Setup(SeasonPassRewardsTab.AwardStackData award)
    {
        // An award without a counter gets an empty text, so that no number appears on its disc.
        _valueText.Text = award.HasCounter ? $"{award.Count}" : "";
        _cashText.Text = $"{award.cashCompensation}";
        _levelText.Localized(OfUse[ItemsMap.Instance.GetLevel(award.award.itemId)]);
        _icon.Show(await award.GetSprite());
    }

    /// <summary>
    /// The corner radius of 110 is half the side of 220, which makes the plate round. The caller
    /// keeps the picture and label, so Setup can still change them.
    /// </summary>
    static Panel Disc(Image picture, Label amount) => new Panel
    {
        With = [new PlateShape(Palette.Butter, 110).Drawn()],
        Children = [picture.On(Anchor.Center, y: 10), amount.On(Anchor.Bottom, y: 20)]
    }.Sized(220, 220);
}

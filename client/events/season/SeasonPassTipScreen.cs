/*
 * Builds a popup with fixed content in its constructor: three illustrated steps on the left, and
 * on the right a panel whose picture starts out empty. Setup then fills that picture from the
 * current season's data, so the texts don't depend on a season being loaded.
 */
namespace Corvane.Gui.Events;

/// <summary>Explains how the season works, and shows the award of its last stage.</summary>
public sealed class SeasonPassTipScreen : PopupScreen, IScreenSetup
{
    static readonly Lkey Header = "How the lanterns are lit";
    static readonly Lkey Step1 = "Your daily work completes the tasks. Each brings leaves.";
    static readonly Lkey Step2 = "Collect enough leaves to light the next lantern. There's something on each.";
    static readonly Lkey Step3 = "A ticket opens the golden side, even on lanterns that are lit already.";
    static readonly Lkey Last = "And this is waiting at the last one:";

    readonly Image _mainAwardImage = new() { KeepsAspect = true, TakesPointers = false };

    public SeasonPassTipScreen() : base(Header, 1240, 640)
    {
        Content.Add(
            new Column
            {
                Gap = 10,
                Children = [Step("seasonPoint", Step1), Step("riverLantern", Step2), Step("seasonTicket", Step3)]
            }.In(Anchor.TopLeft, new(40, 64, 0, 0)),
            new Panel
            {
                With = [new PlateShape(Palette.Butter, 34).Drawn()],
                Children =
                [
                    Lettering.Plain("", 30).Localized(Last).Centred().Sized(380, 84).On(Anchor.Top, y: 56),
                    _mainAwardImage.Sized(360, 360).On(Anchor.Top, y: 292)
                ]
            }.Sized(420, 490).In(Anchor.TopRight, new(0, 68, 46, 0)));
    }

    public async Task Setup()
    {
        // Without season progress or a sprite for the main award, nothing is loaded and the
        // picture stays empty under its caption.
        if (SeasonPass.InstanceReadonly.progress is { data.mainAwardSprite: var picture } && !picture.IsNull())
            _mainAwardImage.Show(await App.Assets.LoadAsync<Sprite>(picture.guid));
    }

    /// <summary>
    /// The fixed sizes make each row 140 + 24 + 500 = 664 wide, so the three texts start at the
    /// same distance from the left. Longer translations must still fit into 500 by 148.
    /// </summary>
    static Row Step(string icon, Lkey words) => new()
    {
        Gap = 24,
        Align = new(0, .5f),
        Children = [Icons.Image(icon, 140), Lettering.Sentence("", 32).Localized(words).Aligned(0).Sized(500, 148)]
    };
}

using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>Explains the daily rewards of the sorting yard in three steps.</summary>
public sealed class BlastDailyTipScreen : UIScreen, IScreenSetup
{
    const float Width = 1220, Height = 830, Left = 470, Row = 208;

    static readonly Lkey Header = "A day at the yard";
    static readonly Lkey Win = "Each round you win puts a crate on the tower.";
    static readonly Lkey Shelf = "When the tower reaches a shelf, what stands there is yours.";
    static readonly Lkey Ruby = "A ruby waits at the top. Tomorrow we build a new tower.";

    readonly Popup _popup = new("", Width, Height);
    readonly Figure _meylin = new(App.Assets.Get<Sprite>("meylin"), 660);

    public BlastDailyTipScreen()
    {
        _popup.Closing = Close;
        _popup.Board.Localized(Header);
        _popup.Content.Add(_meylin.OnFoot(232, 770));
        AddStep(_popup.Content, 0, Win, Crate(176, 142), Crate(160, 86), Badge.Check(24).Around(258, 52));
        AddStep(_popup.Content, 1, Shelf,
            new ShapeImage { Shape = new BlockShape(Palette.Wood, 8, 7) }.At(42, 148, 250, 24),
            Icons.Image("plankCrate", 124).Around(100, 96),
            Icons.Image("ruby", 124).Around(226, 98));
        AddStep(_popup.Content, 2, Ruby, Gap(142), Gap(82), Icons.Image("time", 112).Around(88, 90));
        Children = [_popup];
    }

    public async Task Setup() => _meylin.Person = await App.Assets.LoadAsync<Sprite>(GlobalConfigs.Instance.characters.meylin.full.guid);

    /// <summary>Positions the popup to the left of the daily rewards, which it explains, as far as the window has room.</summary>
    protected override void Arrange() => _popup.Rect.Position = new(MathF.Max(-294, (Width + 60 - ScreenWidth) / 2), -50);

    static void AddStep(Panel paper, int step, Lkey words, params ReadOnlySpan<UIComponent> picture)
    {
        float top = 84 + step * (Row + 16);
        var row = new Panel { With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 30, 7), TakesPointers = false }] };
        var text = Lettering.Sentence("", 32).Localized(words);
        text.Align = new(0, .5f);
        row.Add(text.At(316, 0, 354, Row - 20));
        row.Add(picture);
        paper.Add(row.At(Left, top, 694, Row), new Badge($"{step + 1}", Tone.Sky, 30).Around(Left + 4, top + 26));
    }

    static ShapeImage Crate(float x, float y) => new ShapeImage { Shape = new CrateShape(CrateShape.Layer.Front) }.Around(x, y, 170, 62);

    static ShapeImage Gap(float y) =>
        new ShapeImage { Shape = new PlateShape(Palette.Butter, 12) { Line = (Palette.Crust, 4), IsDashed = true } }.Around(178, y, 170, 54);
}

namespace Corvane.Gui.Games;

/// <summary>Explains the daily rewards of the sorting yard in three steps.</summary>
public sealed class BlastDailyTipScreen : PopupScreen, IScreenSetup
{
    const float Width = 1220, Height = 830;

    /// <summary>The size of a step, and the width of the picture on its left, in UI units.</summary>
    const float StepWidth = 694, StepHeight = 208, PictureWidth = 316;

    /// <summary>The popup's distance from the middle of the window if it is beside the daily rewards of the start screen, in UI units.</summary>
    const float LeftOfRewards = -294;

    static readonly Lkey Header = "A day at the yard";
    static readonly Lkey Win = "Each round you win puts a crate on the tower.";
    static readonly Lkey Shelf = "When the tower reaches a shelf, what stands there is yours.";
    static readonly Lkey Ruby = "A ruby waits at the top. Tomorrow we build a new tower.";

    /// <summary>Shows the small portrait of Meylin until <see cref="Setup"/> has loaded the picture of the whole person.</summary>
    readonly Figure _meylin = new(App.Assets.Get<Sprite>("meylin"), 660);

    public BlastDailyTipScreen() : base(Header, Width, Height)
    {
        Content.Add(
            _meylin.OnFoot(232, 770),
            new Column
            {
                Gap = 16,
                Children = [CreateStep(1, Win, GrowingTower()), CreateStep(2, Shelf, FullShelf()), CreateStep(3, Ruby, EmptyTower())]
            }.In(Anchor.TopRight, new(0, 84, 28, 0)));
    }

    public async Task Setup() => _meylin.Person = await App.Assets.LoadAsync<Sprite>(GlobalConfigs.Instance.characters.meylin.full.guid);

    /// <summary>Positions the popup to the left of the daily rewards, which it explains, as far as the window has room.</summary>
    protected override void Arrange() => Popup.Rect.Position = new(MathF.Max(LeftOfRewards, (Width + 60 - ScreenWidth) / 2), -50);

    static Panel CreateStep(int number, Lkey words, UIComponent picture)
    {
        var text = Lettering.Sentence("", 32).Localized(words).Aligned(0);
        return new Panel
        {
            With = [new BlockShape(Palette.Card, 30, 7).Drawn()],
            Children =
            [
                picture.Sized(PictureWidth, StepHeight).In(Anchor.Left),
                text.In(Anchor.Fill, new(PictureWidth, 0, 24, 20)),
                new Badge($"{number}", Tone.Sky, 30).On(Anchor.TopLeft, 4, 26)
            ]
        }.Sized(StepWidth, StepHeight);
    }

    static Panel GrowingTower() => new()
    {
        Children = [Crate().On(Anchor.Center, 18, -38), Crate().On(Anchor.Center, 2, 18), Badge.Check(24).On(Anchor.Center, 100, 52)]
    };

    static Panel FullShelf() => new()
    {
        // The board is drawn first, because the rewards stand in front of its rear edge.
        Children =
        [
            new BlockShape(Palette.Wood, 8, 7).Drawn().Sized(250, 24).On(Anchor.Center, 9, -56),
            Icons.Image("plankCrate", 124).On(Anchor.Center, -58, 8),
            Icons.Image("ruby", 124).On(Anchor.Center, 68, 6)
        ]
    };

    static Panel EmptyTower() => new()
    {
        Children = [Gap().On(Anchor.Center, 20, -38), Gap().On(Anchor.Center, 20, 22), Icons.Image("time", 112).On(Anchor.Center, -70, 14)]
    };

    static ShapeImage Crate() => new CrateFrontShape().Drawn().Sized(170, 62);

    static ShapeImage Gap() => (new PlateShape(Palette.Butter, 12) { Line = (Palette.Crust, 4), IsDashed = true }).Drawn().Sized(170, 54);
}

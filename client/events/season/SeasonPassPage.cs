namespace Corvane.Gui.Events;

/// <summary>The page of the season's screen: a framed picture of a street at dusk. It contains the tabs and, above them, the season's progress.</summary>
public sealed class SeasonPassPage : UIComponent
{
    /// <summary>The size of the picture, without its frame.</summary>
    const float Width = 1306, Height = 780;

    /// <summary>The distance from the top of the picture to the middle of the progress bar and of the button beside it.</summary>
    const float HeaderY = 52;

    static readonly Edges Frame = new(12, 12, 12, 18);

    readonly TimeLabel _timer = new("", Palette.Cocoa, 30);

    public SeasonPassPage(IEnumerable<SeasonPassBaseTab> tabs)
    {
        Rect.Size = new(Width + Frame.Width, Height + Frame.Height);
        var frameTone = Tone.Milk with { Face = Palette.Butter, Light = Palette.Butter };
        With = [new ShapeImage { Shape = new BlockShape(frameTone, 34, 6) { HasShadow = false } }];
        var picture = new Panel { With = [new ShapeImage { Shape = new DuskShape() }, new Mask()], Children = [.. tabs] };
        picture.Add(
            ProgressBar.Sized(720, 64).On(Anchor.Top, -70, HeaderY),
            HintButton.On(Anchor.TopLeft, 54, HeaderY),
            new Pill(56, _timer).In(Anchor.TopRight, new(0, 22, 24, 0)));
        Children = [picture.In(Anchor.Fill, Frame)];
    }

    public SeasonPassMainProgress ProgressBar { get; } = new();

    public RoundButton HintButton { get; } = new RoundButton(Tone.Sky, "help", 32) { With = [UIButton.Open<SeasonPassTipScreen>()] };

    /// <summary>Shows the season's remaining time and progress. The screen updates the tabs itself.</summary>
    public void SetData(SeasonPassProgress season)
    {
        _timer.Localized(new LTimeLeft(season.endTime, isShort: true));
        ProgressBar.SetView();
    }
}

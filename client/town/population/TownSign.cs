namespace Corvane.Gui.Town;

/// <summary>A picture of the town's sign, with an icon and a number, such as the population.</summary>
public sealed class TownSign : UIComponent
{
    const float FigureWidth = 92, FigureHeight = 126;

    static readonly Lkey TownName = "Corvane";

    readonly Row _figures = new() { Gap = 12, Align = new(.5f) };

    public TownSign()
    {
        var name = Lettering.Outlined("", 46, Palette.Sign.Ink, Color.Hex(0xFFF3D6), .17f).Localized(TownName);
        With = [new ShapeImage { Shape = new TitleBoardShape(230) }];
        Rect.Size = new(780, 230);
        Children = [name.In(Anchor.Top, new(0, 6, 0, 0)), _figures.Sized(height: 134).In(Anchor.FillBottom, new(0, 0, 0, 26))];
    }

    /// <summary>Shows an icon, a number and, in red, the missing amount. If that text is empty, it is left out.</summary>
    public void Show(string icon, int number, LString missing)
    {
        _figures.Object.DestroyChildren();
        _figures.Add(Icons.Inline(icon, 156));
        float delay = .15f;
        foreach (char figure in $"{number}")
        {
            var tile = new Panel
            {
                With = [new BlockShape(Palette.Card, 18, 7).Drawn()],
                Children = [Lettering.Plain($"{figure}", 92).On(Anchor.Center, y: 4)],
            };
            _figures.Add(tile.Sized(FigureWidth, FigureHeight));
            Turn(tile, delay += .08f);
        }
        if (missing.ToString() == "")
            return;
        _figures.Add(new Row
        {
            Align = new(.5f),
            Padding = new(26, 0),
            FitsWidth = true,
            With = [new PlateShape(Palette.White, 36) { Line = (Tone.Berry.Face, 5), HasShadow = true }.Drawn()],
            Rect = { Size = new(140, 72), MinWidth = 100 },
            Children = [Lettering.Plain("", 46, Tone.Berry.Lip).Localized(missing)],
        });
    }

    /// <summary>Shows a digit with an animation after a delay in seconds: its tile grows from a line to its full height.</summary>
    static void Turn(UIComponent tile, float delay)
    {
        tile.Object.Scale = new(1, 0, 1);
        tile.Animate(0, 1, .22f, height => tile.Object.Scale = new(1, height, 1), Ease.OutBack)
            .InRealTime()
            .After(delay)
            .OnEnd(_ => SoundConfig.C.defaultButtonClick.PlayOnceInUI());
    }
}

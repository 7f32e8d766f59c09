namespace Corvane.Gui.Games;

public sealed class RaceProgressBar : UIComponent
{
    const float Width = 760, Thickness = 44, Inset = 4, Inner = Width - 2 * Inset;

    /// <summary>The smallest progress that the bar shows, from 0 to 1.</summary>
    const float startProgressBarValue = .05f;

    readonly ShapeImage _fill = new() { Shape = new BarFillShape(Tone.Sky, Thickness - 2 * Inset, false), TakesPointers = false };
    readonly Image _plane = Icons.Image("hydroplane1", 120);
    int _shown = -1;

    public RaceProgressBar()
    {
        var inside = new Panel { With = [new PlateShape(Palette.Biscuit, Thickness / 2 - Inset).Drawn(), new Mask()] };
        inside.Add(_fill.At(0, 0, Inner, Thickness - 2 * Inset));
        _plane.Object.Scale = new(-1, 1, 1);
        Rect.Size = new(Width, Thickness);
        // With a canvas of its own, the moving bar doesn't cause the rest of the screen to be rebuilt.
        With = [new Canvas(), new ShapeImage { Shape = new WellShape(Palette.Biscuit, Palette.Crust, Thickness / 2, 3), TakesPointers = false }];
        this.Add(inside.At(Inset, Inset, Inner, Thickness - 2 * Inset), Icons.Image("finishFlag", 112).Around(Width + 12, -2), _plane.Around(0, Thickness / 2));
    }

    /// <param name="progress">The share of the track that the plane has passed, from 0 to 1.</param>
    public void Show(float progress)
    {
        int shown = (int)(MathF.Max(progress, startProgressBarValue) * Inner);
        if (_shown == shown)
            return;
        _shown = shown;
        _fill.Rect.Position = new(shown - Inner, 0);
        _plane.Rect.Position = new(Inset + shown, -Thickness / 2);
    }
}

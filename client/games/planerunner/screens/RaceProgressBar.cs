namespace Corvane.Gui.Games;

/// <summary>Shows how much of the track the plane has passed. A small plane moves along the bar, to a finish flag at its right end.</summary>
public sealed class RaceProgressBar : UIComponent
{
    const float Width = 760, Thickness = 44;

    /// <summary>The width of the bar's edge, and the size of the area inside it, which fills with colour.</summary>
    const float Edge = 4, FillWidth = Width - 2 * Edge, FillHeight = Thickness - 2 * Edge;

    /// <summary>The smallest progress that the bar shows, from 0 to 1.</summary>
    const float startProgressBarValue = .05f;

    readonly ShapeImage _fill = new BarFillShape(Tone.Sky, FillHeight).Drawn();
    readonly Image _plane = Icons.Image("hydroplane1", 120);

    public RaceProgressBar()
    {
        // The colour is always as long as the bar. It moves in from the left, and the mask hides the part that is still outside.
        var inside = new Panel
        {
            With = [new PlateShape(Palette.Biscuit, FillHeight / 2).Drawn(), new Mask()],
            Children = [_fill.Sized(FillWidth, FillHeight).In(Anchor.Left)]
        };
        // The plane in the picture flies to the left.
        _plane.Object.Scale = new(-1, 1, 1);
        // With a canvas of its own, the moving bar doesn't cause the rest of the screen to be rebuilt.
        With = [new Canvas(), new WellShape(Palette.Biscuit, Palette.Crust, Thickness / 2, 3).Drawn()];
        Children = [inside.In(Anchor.Fill, Edge), Icons.Image("finishFlag", 112).On(Anchor.TopRight, -12, -2), _plane.On(Anchor.Left)];
        this.Sized(Width, Thickness);
    }

    /// <param name="progress">The share of the track that the plane has passed, from 0 to 1.</param>
    public void Show(float progress)
    {
        // Whole units, so that the bar isn't redrawn in every frame.
        float length = MathF.Floor(MathF.Max(progress, startProgressBarValue) * FillWidth);
        _fill.Rect.Position = new(length - FillWidth, 0);
        _plane.Rect.Position = new(Edge + length, 0);
    }
}

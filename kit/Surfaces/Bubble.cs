namespace Corvane.Kit;

/// <summary>A speech bubble or tooltip. It adapts its size to its content.</summary>
public sealed class Bubble : UIComponent
{
    readonly ShapeImage _paper = new();
    readonly Column _column = new() { Gap = 8, FitsWidth = true, FitsHeight = true };

    public Bubble(params ReadOnlySpan<UIComponent> content)
    {
        With = [_paper, _column, new KeptClear()];
        foreach (var part in content)
            Object.AddChild(part);
        Padding = new(32, 26);
        _paper.Rebuilt = UpdateShape;
        UpdateShape();
    }

    /// <summary>Creates a tooltip with a short explanation. Its tail points down.</summary>
    public static Bubble Tooltip(string text, float maxWidth = 420)
    {
        var label = Lettering.Sentence(text);
        label.Font = Fonts.Title;
        label.MaxWidth = maxWidth;
        return new(label) { TailFrom = new(.5f, 0), TailLength = 26 };
    }

    /// <summary>Creates a speech bubble for a person to the left of it.</summary>
    public static Bubble Speech(string text, float maxWidth = 350, float size = 28)
    {
        var words = Lettering.Sentence(text, size);
        words.MaxWidth = maxWidth;
        return new(words) { TailFrom = new(0, .5f), TailLength = 26, Padding = new(28, 20) };
    }

    public Edges Padding { get => _column.Padding; set => _column.Padding = value; }

    public Color Color { get; set => Set(ref field, value); } = Palette.White;

    /// <summary>The point of the bubble's edge at which the tail begins. (.5, 0) is the middle of the lower edge.</summary>
    public Vector2 TailFrom { get; set => Set(ref field, value); } = new(.5f, 0);

    /// <summary>The length of the tail in UI units. 0 for no tail.</summary>
    public float TailLength { get; set => Set(ref field, value); } = 30;

    public float Radius { get; set => Set(ref field, value); } = 28;

    void Set<T>(ref T field, T value)
    {
        field = value;
        UpdateShape();
    }

    /// <summary>Draws the paper for the current size, with the tail pointing away from the bubble.</summary>
    void UpdateShape()
    {
        var size = Rect.Local.Size;
        // Shapes count y from the top. A tail that ends in the middle of the bubble is invisible.
        var edge = new Vector2(TailFrom.X, 1 - TailFrom.Y) * size;
        var direction = TailFrom.Y <= 0 ? Vector2.UnitY : TailFrom.Y >= 1 ? -Vector2.UnitY : TailFrom.X <= 0 ? -Vector2.UnitX : Vector2.UnitX;
        _paper.Shape = new BubbleShape(Color, TailLength > 0 ? edge + direction * TailLength : size / 2, Radius);
    }
}

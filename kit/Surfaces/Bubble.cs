namespace Corvane.Kit;

/// <summary>A speech bubble or tooltip. It adapts its size to its content.</summary>
public class Bubble : UIComponent
{
    readonly ShapeImage _paper = new();
    readonly Column _column = new() { Gap = 8, Padding = new(32, 26), FitsWidth = true, FitsHeight = true };

    /// <param name="content">The parts, from top to bottom, aligned to the left.</param>
    public Bubble(params ReadOnlySpan<UIComponent> content)
    {
        // Counters that appear for a moment must not cover a bubble.
        With = [_paper, _column, new KeptClear()];
        foreach (var part in content)
            Object.AddChild(part);
        UpdatePaper();
        // The end of the tail depends on the size, which follows the content.
        _paper.Rebuilt = UpdatePaper;
    }

    /// <summary>Creates a tooltip with a short explanation. Its tail points down.</summary>
    public static Bubble Tooltip(string text, float maxWidth = 420)
    {
        var label = Lettering.Sentence(text);
        label.Font = Fonts.Title;
        label.MaxWidth = maxWidth;
        return new(label) { TailLength = 26 };
    }

    /// <summary>Creates a speech bubble for a person to the left of it.</summary>
    public static Bubble Speech(string text, float maxWidth = 350, float size = 28)
    {
        var words = Lettering.Sentence(text, size);
        words.MaxWidth = maxWidth;
        return new(words) { TailFrom = new(0, .5f), TailLength = 26, Padding = new(28, 20) };
    }

    /// <summary>Creates a speech bubble for a person to the left of it, for a label that can get other texts later.</summary>
    /// <param name="width">The width at which all texts wrap.</param>
    public static Bubble Speech(Label words, float width)
    {
        words.Rect.PreferredWidth = width;
        return new(words) { TailFrom = new(0, .5f), TailLength = 26, Padding = new(28, 20) };
    }

    /// <summary>Creates a bubble without a tail. Its text is centred and wraps at this width.</summary>
    public static Bubble Hint(Label words, float width)
    {
        words.Align = new(.5f);
        words.Rect.PreferredWidth = width;
        return new(words) { TailLength = 0 };
    }

    /// <summary>The distances between the content and the edges of the bubble.</summary>
    public Edges Padding { get => _column.Padding; set => _column.Padding = value; }

    public Color Color { get; set => Set(ref field, value); } = Palette.White;

    /// <summary>The point of the bubble's edge at which the tail begins, from (0, 0) at the bottom left to (1, 1) at the top right.</summary>
    public Vector2 TailFrom { get; set => Set(ref field, value); } = new(.5f, 0);

    /// <summary>The length of the tail in UI units. 0 for no tail.</summary>
    public float TailLength { get; set => Set(ref field, value); } = 30;

    /// <summary>The radius of the corners.</summary>
    public float Radius { get; set => Set(ref field, value); } = 28;

    /// <summary>The direction in which the tail points: away from the edge at which it begins. Y points down, as in all shapes.</summary>
    Vector2 TailDirection => TailFrom switch
    {
        { Y: <= 0 } => Vector2.UnitY,
        { Y: >= 1 } => -Vector2.UnitY,
        { X: <= 0 } => -Vector2.UnitX,
        _ => Vector2.UnitX,
    };

    /// <summary>Moves the tail along the lower edge until it points at something below the bubble, as far as the rounded corners allow.</summary>
    /// <param name="side">The distance from the bubble's centre to the target, in UI units. Positive if the target is to the right.</param>
    public void PointAt(float side)
    {
        const float corner = .12f;
        TailFrom = new(Math.Clamp(.5f + side / MathF.Max(Rect.Width, 1), corner, 1 - corner), 0);
    }

    void Set<T>(ref T field, T value)
    {
        field = value;
        UpdatePaper();
    }

    /// <summary>Gives the paper its current shape. It is drawn before the next frame, so several changes in a row cost nothing.</summary>
    void UpdatePaper()
    {
        var tailStart = new Vector2(TailFrom.X, 1 - TailFrom.Y) * Rect.Local.Size;
        var tailEnd = tailStart + TailDirection * TailLength;
        _paper.Shape = new BubbleShape(Color, TailLength > 0 ? tailEnd : null, Radius);
    }
}

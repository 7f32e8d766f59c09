namespace Engine;

/// <summary>Shows text, which may contain the tags <c>&lt;b&gt;</c>, <c>&lt;color=#RRGGBBAA&gt;</c> and <c>&lt;br&gt;</c>.</summary>
public sealed class Label : Graphic
{
    readonly ShapedText _shaped = new();
    readonly TextLines _lines = new();
    bool _isShaped;
    Vector2 _fittedTo = new(float.NaN);
    float _fittedSize;

    public Label() => TakesPointers = false;

    public string Text
    {
        get;
        set
        {
            // Texts from data files can be null.
            value ??= "";
            if (field == value)
                return;
            field = value;
            Reshape();
        }
    } = "";

    /// <summary>Sets the text, for example with <c>label.Show($"{minutes}:{seconds:00}")</c>. Allocates nothing if the text stays the same.</summary>
    public void Show(ref TextBuilder text)
    {
        if (!text.Text.SequenceEqual(Text))
            Text = text.Text.ToString();
    }

    public bool HasTags
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Reshape();
        }
    } = true;

    public FontFace? Font
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Reshape();
        }
    }

    public float FontSize { get; set => SetFit(ref field, value); } = 30;

    /// <summary>The smallest font size to which the text may shrink to fit its rectangle without cutting words. If null, the text never shrinks.</summary>
    public float? MinFontSize { get; set => SetFit(ref field, value); }

    public float LineSpacing { get; set => SetFit(ref field, value); } = 1.3f;
    public bool Wraps { get; set => SetFit(ref field, value); }

    /// <summary>The width at which the text wraps if the layout lets the label choose its width. The label is then as wide as its longest line.</summary>
    public float MaxWidth { get; set => SetFit(ref field, value); } = float.PositiveInfinity;

    public TextOverflow Overflow { get; set => SetFit(ref field, value); }

    /// <summary>Where the text lies in its rectangle: (0, 0) is the bottom left, (1, 1) the top right. By default the middle.</summary>
    public Vector2 Align { get; set => Set(ref field, value, Dirty.Mesh); } = new(.5f);

    /// <summary>The colour and the width of the outline around each letter, in UI units. Null for no outline.</summary>
    public (Color Color, float Width)? Outline { get; set => Set(ref field, value, Dirty.Mesh); }

    /// <summary>The colour of the text's shadow and its offset from the text, in UI units. Null for no shadow.</summary>
    public (Color Color, Vector2 Offset)? Shadow { get; set => Set(ref field, value, Dirty.Mesh); }

    /// <summary>The number of visible characters, for text that appears letter by letter. Null shows all. Doesn't affect the layout.</summary>
    public int? Typed { get; set => Set(ref field, value, Dirty.Mesh); }

    public int CharacterCount
    {
        get
        {
            Shape();
            int count = 0;
            foreach (char character in _shaped.Rich.Text)
                if (!char.IsLowSurrogate(character))
                    count++;
            return count;
        }
    }

    public int LineCount
    {
        get
        {
            Fit();
            return Text.Length == 0 ? 0 : _lines.Lines.Length;
        }
    }

    /// <summary>The font size that is really used. It is smaller than <see cref="FontSize"/> if the text had to shrink.</summary>
    public float FittedFontSize
    {
        get
        {
            Fit();
            return _fittedSize;
        }
    }

    /// <summary>Returns the size that the text would have in a rectangle of this width. The returned width is that of the longest line.</summary>
    public Vector2 Measure(float width = float.PositiveInfinity) => Measure(width, FontSize);

    protected override void BuildMesh(UIMesh mesh)
    {
        // Some tests run without graphics, so no glyphs can be drawn.
        if (Text.Length > 0 && App.Window.Gl != null)
            new TextPainter(this, Placed(), mesh).Paint();
    }

    protected internal override Snapping Snapping => Snapping.Origin;

    internal override int SourceVersion => AppHost.Current.Layout.Glyphs.Version;

    // The small addition keeps the text from wrapping when the label gets exactly the width it asked for.
    internal override NeededLength ContentWidth() => new(0, Measure(MaxWidth).X + .01f);

    internal override NeededLength ContentHeight(float width)
    {
        float height = Measure(width).Y;
        return new(MinFontSize is { } least && least < FontSize ? MathF.Min(height, Measure(width, least).Y) : height, height);
    }

    /// <summary>The font that is really used: <see cref="Font"/>, or the default font if that is null.</summary>
    internal FontFace Face =>
        Font.Alive() ?? FontFace.Default ?? throw new InvalidOperationException("A label needs a font: set FontFace.Default at the start.");

    /// <summary>Returns the position of a caret in front of a character, relative to the rectangle's pivot. Its y is the middle of the line.</summary>
    internal Vector2 CaretAt(int character) => Placed().CaretAt(character);

    /// <summary>Returns the index of the character in front of which a click places the caret. The point is relative to the rectangle's pivot.</summary>
    internal int CharacterAt(Vector2 point) => Placed().CharacterAt(point);

    PlacedText Placed()
    {
        Fit();
        return new(this, _shaped, _lines.Lines, _fittedSize);
    }

    void SetFit<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        _fittedTo = new(float.NaN);
        MarkDirty(Dirty.Mesh | Dirty.Layout);
    }

    void Reshape()
    {
        _isShaped = false;
        _fittedTo = new(float.NaN);
        MarkDirty(Dirty.Mesh | Dirty.Layout);
    }

    void Shape()
    {
        if (_isShaped)
            return;
        _isShaped = true;
        _shaped.Shape(Text, HasTags, Face);
    }

    Vector2 Measure(float width, float size)
    {
        if (Text.Length == 0)
            return Vector2.Zero;
        Shape();
        _lines.Break(_shaped, Wraps ? width / size : float.PositiveInfinity);
        _fittedTo = new(float.NaN);
        return new(_lines.Width * size, _lines.Lines.Length * size * LineSpacing);
    }

    /// <summary>Finds the largest font size at which the text fits into the rectangle, and breaks the text into lines.</summary>
    void Fit()
    {
        var room = new Vector2(Rect.Width, Rect.Height);
        if (_fittedTo == room)
            return;
        _fittedSize = FontSize;
        if (MinFontSize is { } least && least < FontSize && !Fits(room, FontSize))
        {
            float most = FontSize;
            _fittedSize = least;
            while (most - _fittedSize > .25f)
            {
                float middle = (most + _fittedSize) / 2;
                if (Fits(room, middle))
                    _fittedSize = middle;
                else
                    most = middle;
            }
        }
        Measure(room.X, _fittedSize);
        _fittedTo = room;
    }

    bool Fits(Vector2 room, float size)
    {
        var needs = Measure(room.X, size);
        return needs.X <= room.X + .5f && needs.Y <= room.Y + .5f && !_lines.HasForcedBreak;
    }
}

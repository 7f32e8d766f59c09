namespace Engine;

/// <summary>Text with the tags <c>&lt;b&gt;</c>, <c>&lt;color=#RRGGBBAA&gt;</c> and <c>&lt;br&gt;</c>. Wraps by the rules of its script.</summary>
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
            // Texts from data may be missing.
            value ??= "";
            if (field == value)
                return;
            field = value;
            Reshape();
        }
    } = "";

    /// <summary>Free, also of garbage, when the characters stay the same: <c>label.Show($"{minutes}:{seconds:00}")</c>.</summary>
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

    /// <summary>When set, shrinks the text down to this size until it fits, with no word cut in two.</summary>
    public float? MinFontSize { get; set => SetFit(ref field, value); }

    public float LineSpacing { get; set => SetFit(ref field, value); } = 1.3f;
    public bool Wraps { get; set => SetFit(ref field, value); }
    public TextOverflow Overflow { get; set => SetFit(ref field, value); }

    /// <summary>(0, 0) is the bottom left.</summary>
    public Vector2 Align { get; set => Set(ref field, value, Dirty.Mesh); } = new(.5f);

    /// <summary>How far it reaches beyond the letters, in units.</summary>
    public (Color Color, float Width)? Outline { get; set => Set(ref field, value, Dirty.Mesh); }

    /// <summary>Of the text with its outline.</summary>
    public (Color Color, Vector2 Offset)? Shadow { get; set => Set(ref field, value, Dirty.Mesh); }

    /// <summary>Characters shown so far, for typing. Null shows all. Never changes the layout.</summary>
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

    /// <summary>The font size that is shown: smaller than <see cref="FontSize"/> where the text had to shrink.</summary>
    public float FittedFontSize
    {
        get
        {
            Fit();
            return _fittedSize;
        }
    }

    /// <summary>Size of the text if it had this much width; the result's width is that of the widest line.</summary>
    public Vector2 Measure(float width = float.PositiveInfinity) => Measure(width, FontSize);

    protected override void BuildMesh(UIMesh mesh)
    {
        // Without a window there is nothing to draw glyphs for.
        if (Text.Length > 0 && App.Window.Gl != null)
            Placed().Build(mesh);
    }

    protected internal override Snapping Snapping => Snapping.Origin;

    internal override int SourceVersion => AppHost.Current.Layout.Glyphs.Version;

    // Rounded up by a hair, so that the width it gets back never breaks a line.
    internal override Room ContentWidth() => new(0, Measure().X + .01f);

    internal override Room ContentHeight(float width)
    {
        float height = Measure(width).Y;
        return new(MinFontSize is { } least && least < FontSize ? MathF.Min(height, Measure(width, least).Y) : height, height);
    }

    /// <summary>The face in use.</summary>
    internal FontFace Face => Font.Alive() ?? FontFace.Default ?? throw new InvalidOperationException("A label needs a font: set FontFace.Default at the start.");

    /// <summary>Where a caret before the character stands, in the rectangle's space: the middle of its line.</summary>
    internal Vector2 CaretAt(int character) => Placed().CaretAt(character);

    /// <summary>The character before which a caret at a point of the rectangle's space would stand.</summary>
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

    /// <summary>Cuts the text into lines for the rectangle that it has, and finds the largest size that fits.</summary>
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
        return needs.X <= room.X + .5f && needs.Y <= room.Y + .5f && !_lines.CutsWord;
    }
}

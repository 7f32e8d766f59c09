namespace Corvane.Kit;

/// <summary>A counter in the top bar: a number, and a picture that extends beyond the left edge. The whole counter can be clicked.</summary>
public sealed class Counter : UIComponent
{
    const float Height = 64, Lip = 6;

    /// <summary>The height of the bar that shows the <see cref="Level"/>, and its distance from the lower edge.</summary>
    const float BarHeight = 10, BarMargin = Lip + 8;

    /// <summary>The levels above which the bar is yellow and red, because the player should make room.</summary>
    const float GettingFull = .75f, AlmostFull = .9f;

    readonly Button _button = new();
    readonly ShapeImage _plate = new() { Shape = new BlockShape(Tone.Milk with { Face = Palette.Paper, Light = Palette.White }, 30, Lip) };
    readonly Label _text = Lettering.Plain("", 32);
    readonly Label _limit = new() { Font = Fonts.Text, FontSize = 24, Color = Palette.Mocha };
    readonly Panel _texts = new() { With = [new Row { Align = new(.5f), Gap = 2 }] };
    readonly RoundButton _plus = new(Tone.Leaf, "add", 23);
    readonly ShapeImage _filled = new() { TakesPointers = false };
    readonly Panel _bar = new() { With = [new PlateShape(Palette.Biscuit, BarHeight / 2).Drawn()] };
    readonly Badge _full = new("!", radius: 15);

    /// <summary>The number that <see cref="Roll"/> has shown last. <see cref="Text"/> doesn't set it, because that needn't be a number.</summary>
    long _number;

    Tween? _roll;

    public Counter(string icon, float width = 254)
    {
        Picture = Icons.Image(icon, 84);
        // Long numbers get smaller letters. Otherwise, the picture would cover the first digit.
        _text.MinFontSize = 18;
        _plus.Clicked = () => (PlusClicked ?? Clicked)?.Invoke();
        _texts.Add(_text, _limit);
        // The filled part begins at the left end of the bar.
        _filled.Rect.Anchor = new(default, default, default);
        _bar.Add(_filled);
        Rect.Size = new(width, Height);
        With = [_button, _plate];
        Children =
        [
            _texts,
            _bar.Sized(height: BarHeight),
            Picture.On(Anchor.Left, 26, Lip / 2),
            _full.On(Anchor.TopLeft, 58, 4),
            _plus.On(Anchor.Right, 30, Lip / 2)
        ];
        Refresh();
    }

    /// <summary>The picture of the item or currency that is counted.</summary>
    public Image Picture { get; }

    public Action? Clicked { get => _button.Clicked; set => _button.Clicked = value; }

    /// <summary>The action of the plus button. If null, the button does the same as the counter.</summary>
    public Action? PlusClicked { get; set; }

    /// <summary>The text that is shown as the number, such as "1,250". Use either this or <see cref="Roll"/>, which replaces the text.</summary>
    public string Text
    {
        get => _text.Text;
        set
        {
            _text.Text = value;
            Refresh();
        }
    }

    /// <summary>A small text after the number, such as the limit <c>/140</c>. Empty to hide it.</summary>
    public string Limit
    {
        get => _limit.Text;
        set
        {
            _limit.Text = value;
            Refresh();
        }
    }

    /// <summary>Whether there is a plus button, through which the player can get more.</summary>
    public bool HasPlus
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    }

    /// <summary>Whether the number and its plate are visible. Without them, the counter is only a picture to which collected items fly.</summary>
    public bool HasNumber { set => _texts.Object.Active = _plate.Enabled = value; }

    /// <summary>How full the storage is: 1 is full, and more is possible. It is shown as a thin bar below the number. Null for no bar.</summary>
    public float? Level
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    }

    /// <summary>Whether a high <see cref="Level"/> is good, so that the counter doesn't warn of it.</summary>
    public bool IsBestFull
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    }

    /// <summary>Returns the colours for a storage with this <see cref="Level"/>. Yellow and red warn the player.</summary>
    public static Tone GetTone(float level) => level > AlmostFull ? Tone.Berry : level > GettingFull ? Tone.Honey : Tone.Leaf;

    /// <summary>Counts up or down to a number, in an animation. It begins at the number that the previous call has reached, at first at 0.</summary>
    public void Roll(long to, float seconds = .6f)
    {
        _roll?.Kill();
        long from = _number;
        _roll = this.Animate(0, 1, seconds, progress =>
        {
            _number = from + (long)((to - from) * (double)progress);
            _text.Show($"{_number:N0}");
        }, Ease.InOutQuad).InRealTime();
    }

    /// <summary>Updates everything that depends on the properties.</summary>
    void Refresh()
    {
        bool hasLimit = Limit != "";
        _plus.Object.Active = HasPlus;
        _limit.Object.Active = hasLimit;
        // The bar and the limit leave less space for the number.
        _text.FontSize = Level != null ? 28 : hasLimit ? 30 : 32;
        LayOut();
        ShowLevel();
    }

    /// <summary>Places the number between the picture and the plus button, and above the bar if there is one.</summary>
    void LayOut()
    {
        bool hasBar = Level != null;
        // With a bar, both begin further right. Otherwise, the picture would cover the start of the bar.
        float left = hasBar ? 74 : 66, right = HasPlus ? 62 : 22;
        _bar.In(Anchor.FillBottom, new(left, 0, right, BarMargin));
        // The number may overlap the bar by 2 units, because there is some space below its digits.
        _texts.In(Anchor.Fill, new(left, 0, right, hasBar ? BarMargin + BarHeight - 2 : Lip));
    }

    /// <summary>Fills the bar, and warns the player of a storage that is almost full.</summary>
    void ShowLevel()
    {
        _bar.Object.Active = Level != null;
        _full.Object.Active = Level >= 1 && !IsBestFull;
        _text.Color = Level > AlmostFull && !IsBestFull ? Tone.Berry.Lip : Palette.Cocoa;
        if (Level is not { } level)
            return;
        _filled.Shape = new PlateShape((IsBestFull ? Tone.Leaf : GetTone(level)).Face, BarHeight / 2);
        _filled.Rect.AnchorMax = new(Math.Clamp(level, 0, 1), 1);
    }
}

namespace Corvane.Kit;

/// <summary>A counter in the top bar: a number, and a picture that extends beyond the left edge. The whole counter can be clicked.</summary>
public sealed class Counter : UIComponent
{
    const float Height = 64, Lip = 6, TextStart = 66, Plain = 22, BesidePlus = 62;

    readonly Button _button = new();
    readonly ShapeImage _plate = new() { Shape = new BlockShape(Tone.Milk with { Face = Palette.Paper, Light = Palette.White }, 30, Lip) };
    readonly Label _text = Lettering.Plain("", 32);
    readonly Label _limit = new() { Font = Fonts.Text, FontSize = 24, Color = Palette.Mocha, Object = { Active = false } };
    readonly Panel _texts = new() { With = [new Row { Align = new(.5f), Gap = 2 }] };
    readonly RoundButton _plus = new(Tone.Leaf, "add", 23);
    readonly ShapeImage _level = new() { TakesPointers = false };
    readonly Panel _track = new() { With = [new ShapeImage { Shape = new PlateShape(Palette.Biscuit, 5), TakesPointers = false }] };
    readonly Badge _full = new("!", radius: 15);
    long _number;

    public Counter(string icon, float width = 254)
    {
        Picture = Icons.Image(icon, 84);
        Picture.Rect.Anchor = Anchor.Left with { Pivot = new(.5f) };
        Picture.Rect.Position = new(26, Lip / 2);
        _texts.Rect.Anchor = Anchor.Fill;
        _plus.Rect.Anchor = Anchor.Right with { Pivot = new(.5f) };
        _plus.Rect.Position = new(-30, 3);
        _full.Rect.Anchor = Anchor.TopLeft with { Pivot = new(.5f) };
        _full.Rect.Position = new(58, -4);
        _track.Rect.Anchor = Anchor.FillBottom;
        _track.Rect.Size = new(0, 10);
        _level.Rect.Anchor = new(default, default, default);

        Rect.Size = new(width, Height);
        With = [_button, _plate];
        _texts.Object.AddChild(_text);
        // Long numbers get smaller letters. Otherwise, the picture would cover the first digit.
        _text.MinFontSize = 18;
        _texts.Object.AddChild(_limit);
        _track.Object.AddChild(_level);
        Children = [_texts, _track, Picture, _full, _plus];
        Place();
    }

    /// <summary>The picture of the item or currency that is counted.</summary>
    public Image Picture { get; }

    public Action? Clicked
    {
        get => _button.Clicked;
        set => _button.Clicked = _plus.Clicked = value;
    }

    /// <summary>The action of the plus button. Setting <see cref="Clicked"/> also sets this action, so set this property afterwards.</summary>
    public Action? PlusClicked { set => _plus.Clicked = value; }

    public string Text
    {
        get => _text.Text;
        set
        {
            _text.Text = value;
            Place();
        }
    }

    /// <summary>Counts up or down to a number, in an animation. It begins at the number of the last call, not at <see cref="Text"/>.</summary>
    public Tween Roll(long to, float seconds = .6f)
    {
        long from = _number;
        return this.Animate(0, 1, seconds, progress =>
        {
            _number = from + (long)((to - from) * (double)progress);
            _text.Show($"{_number:N0}");
        }, Ease.InOutQuad).InRealTime();
    }

    /// <summary>A small text after the number, such as the limit <c>/140</c>. Empty to hide it.</summary>
    public string Limit
    {
        get => _limit.Text;
        set
        {
            _limit.Text = value;
            Place();
        }
    }

    /// <summary>Whether there is a plus button, through which the player can get more.</summary>
    public bool HasPlus
    {
        get;
        set
        {
            field = value;
            Place();
        }
    }

    /// <summary>Whether the number and its plate are visible. Without them, the counter is only a picture to which collected items fly.</summary>
    public bool HasNumber { set => _texts.Object.Active = _plate.Enabled = value; }

    /// <summary>How full the storage is, from 0 to 1. It is shown as a thin bar below the number. Null for no bar.</summary>
    public float? Level
    {
        get;
        set
        {
            field = value;
            Place();
        }
    }

    /// <summary>Whether a high <see cref="Level"/> is good, so that the counter doesn't warn of it. Set this property before <see cref="Level"/>.</summary>
    public bool IsBestFull { get; set; }

    /// <summary>Returns the colours for a storage that is filled to a level from 0 to 1. Yellow above .75 and red above .9 warn the player.</summary>
    public static Tone GetTone(float level) => level > .9f ? Tone.Berry : level > .75f ? Tone.Honey : Tone.Leaf;

    void Place()
    {
        float right = HasPlus ? BesidePlus : Plain;
        _plus.Object.Active = HasPlus;
        _limit.Object.Active = Limit != "";
        _track.Object.Active = Level != null;
        _full.Object.Active = Level >= 1 && !IsBestFull;
        float left = Level != null ? TextStart + 8 : TextStart;
        _text.FontSize = Level != null ? 28 : Limit != "" ? 30 : 32;
        _text.Color = Level > .9f && !IsBestFull ? Tone.Berry.Lip : Palette.Cocoa;
        _texts.Rect.Margins = new(left, 0, right, Level != null ? Lip + 16 : Lip);
        _track.Rect.Margins = new(left, 0, right, Lip + 8);
        if (Level is not { } level)
            return;
        _level.Shape = new PlateShape((IsBestFull ? Tone.Leaf : GetTone(level)).Face, 5);
        _level.Rect.AnchorMax = new(Math.Clamp(level, 0, 1), 1);
    }
}

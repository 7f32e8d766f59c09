namespace Corvane.Kit;

/// <summary>A card for an item: its picture, how long it takes to make and how many the player has. The chosen card is raised, a locked one is grey.</summary>
public sealed class ItemTile : UIComponent
{
    const float Lip = 7, Radius = 24, TextSize = 25;

    /// <summary>How far the chosen card is raised.</summary>
    const float Lift = 14;

    /// <summary>How far the picture moves up if there is a text below it.</summary>
    const float RoomForText = 17;

    /// <summary>The width of the clock beside the <see cref="Time"/>.</summary>
    const float ClockWidth = 30;

    readonly Button _button = new();
    readonly ShapeImage _card = new();
    readonly Image _icon, _lock;
    readonly TimeLabel _time = new(color: Palette.Cocoa, size: TextSize);
    readonly Label _lockText = Lettering.Plain("", TextSize, Tone.Off.Ink), _countText = Lettering.Plain("", 24, Palette.Mocha);
    readonly Panel _count = new()
    {
        With = [new PlateShape(Palette.Butter, 17).Drawn(), new Row { Padding = new(9, 0), Align = new(.5f), FitsWidth = true }],
        Rect = { MinWidth = 34, Size = new(34) },
    };
    readonly UIComponent _plus = Badge.Sign("add", Tone.Leaf, 19);
    Tween? _move;

    public ItemTile(string icon, float width = 150, float height = 168)
    {
        _icon = Icons.Image(icon, width * .7f);
        _lock = Icons.Image("lock", width * .44f);
        _count.Add(_countText);
        _card.Add(
            _icon,
            _lock.On(Anchor.Center, y: Lip / 2 + 8),
            _time.In(Anchor.Bottom, new(0, Lip + 8)),
            _lockText.In(Anchor.Bottom, new(0, Lip + 8)),
            _count.In(Anchor.TopRight, 5),
            _plus.In(Anchor.TopRight, 5));
        _button.StateChanged = state => Pointed?.Invoke(state is ControlState.Hovered or ControlState.Pressed);
        Rect.Size = new(width, height);
        With = [_button, new TouchArea()];
        Children = [_card.In(Anchor.Fill)];
        Paint();
    }

    /// <summary>Sets the picture by its name.</summary>
    public string Icon { set => _icon.Sprite = App.Assets.Get<Sprite>(value); }

    /// <summary>The picture itself, for callers that change its size or let a copy of it fly away.</summary>
    public Image Picture => _icon;

    /// <summary>The card with all parts of the tile, to which callers can add their own.</summary>
    public UIComponent Card => _card;

    public Action? Clicked { get => _button.Clicked; set => _button.Clicked = value; }

    /// <summary>Called when the state of the card's button changes. The argument is true while the pointer is over the card or presses it.</summary>
    public Action<bool>? Pointed { get; set; }

    /// <summary>How long it takes to make or grow the item, as text. Empty to hide it.</summary>
    public string Time
    {
        get => _time.Text;
        set
        {
            _time.Text = value;
            Fit(_time.Label, ClockWidth);
            Paint();
        }
    }

    /// <summary>How many of the item the player has, as text. Empty to hide it.</summary>
    public string Count
    {
        get => _countText.Text;
        set
        {
            _countText.Text = value;
            Paint();
        }
    }

    /// <summary>Whether a plus sign replaces the number. It means that the player has run out of the item and can click to get more.</summary>
    public bool HasPlus
    {
        get;
        set
        {
            field = value;
            Paint();
        }
    }

    /// <summary>What the player needs to unlock the item, such as "Level 19". Empty for an unlocked item.</summary>
    public string Lock
    {
        get => _lockText.Text;
        set
        {
            _lockText.Text = value;
            Fit(_lockText);
            Paint();
        }
    }

    public bool IsChosen
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Paint();
            MoveTo(value ? Lift : 0);
        }
    }

    /// <summary>Makes the letters smaller if a text is too wide for the card.</summary>
    /// <param name="text">The text below the picture.</param>
    /// <param name="taken">The width of other parts beside the text.</param>
    void Fit(Label text, float taken = 0)
    {
        text.FontSize = TextSize;
        text.FontSize *= MathF.Min(1, (Rect.Size.X - 12 - taken) / MathF.Max(1, text.Measure().X));
    }

    void MoveTo(float height)
    {
        _move?.Kill();
        if (IsRunning)
            _move = this.Animate(_card.Rect.Shift.Y, height, .12f, up => _card.Rect.Shift = new(0, up), Ease.OutCubic).InRealTime();
        else
            _card.Rect.Shift = new(0, height);
    }

    void Paint()
    {
        bool isLocked = Lock != "";
        _card.Shape = new BlockShape(isLocked ? Tone.Off : IsChosen ? Palette.Card with { Lip = Tone.Leaf.Lip } : Palette.Card, Radius, Lip)
        {
            Ring = IsChosen ? Tone.Leaf.Face : null
        };
        _lock.Object.Active = _lockText.Object.Active = isLocked;
        _time.Object.Active = !isLocked && Time != "";
        _count.Object.Active = !isLocked && !HasPlus && Count != "";
        _plus.Object.Active = !isLocked && HasPlus;
        _icon.Material = isLocked ? Grey.Material : null;
        _icon.Color = Color.White.Fade(isLocked ? .5f : 1);
        _icon.Rect.Position = new(0, Lip / 2 + (isLocked || Time != "" ? RoomForText : 0));
    }
}

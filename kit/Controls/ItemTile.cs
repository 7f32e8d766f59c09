namespace Corvane.Kit;

/// <summary>A card for an item: its picture, how long it takes to make and how many the player has. The chosen card is raised, a locked one is grey.</summary>
public sealed class ItemTile : UIComponent
{
    const float Lip = 7, TextSize = 25;

    /// <summary>The distances of the text from the lower edge, and of the number or the plus sign from the upper right corner.</summary>
    const float TextMargin = Lip + 8, CornerMargin = 5;

    /// <summary>How far the chosen card is raised.</summary>
    const float Lift = 14;

    readonly Button _button = new();
    readonly ShapeImage _card = new();
    readonly Image _icon, _lock;

    /// <summary>The texts below the picture. Only one of them is visible: the duration, or what a locked item requires.</summary>
    readonly TimeLabel _time = new(color: Palette.Cocoa, size: TextSize);
    readonly Label _lockText = Lettering.Plain("", TextSize, Tone.Off.Ink);

    readonly Label _countText = Lettering.Plain("", 24, Palette.Mocha);
    readonly Panel _count = new()
    {
        With = [new PlateShape(Palette.Butter, 17).Drawn(), new Row { Padding = new(9, 0), Align = new(.5f), FitsWidth = true }],
        Rect = { MinWidth = 34, Size = new(34) },
    };
    readonly UIComponent _plus = Badge.Sign("add", Tone.Leaf, 19);

    /// <summary>The animation that raises or lowers the card.</summary>
    Tween? _move;

    public ItemTile(string icon, float width = 150, float height = 168)
    {
        _icon = Icons.Image(icon, width * .7f);
        _lock = Icons.Image("lock", width * .44f);
        _count.Add(_countText);
        _card.Add(
            _icon,
            _lock.On(Anchor.Center, y: Lip / 2 + 8),
            _time.In(Anchor.Bottom, new(0, TextMargin)),
            _lockText.In(Anchor.Bottom, new(0, TextMargin)),
            _count.In(Anchor.TopRight, CornerMargin),
            _plus.In(Anchor.TopRight, CornerMargin));
        _button.StateChanged = state => Pointed?.Invoke(state is ControlState.Hovered or ControlState.Pressed);
        Rect.Size = new(width, height);
        With = [_button, new TouchArea()];
        Children = [_card.In(Anchor.Fill)];
        Refresh();
    }

    /// <summary>Sets the picture by its name.</summary>
    public string Icon { set => _icon.Sprite = App.Assets.Get<Sprite>(value); }

    /// <summary>The picture itself, for callers that change its size or make it pale. Updates of the tile reset the picture's position and colour.</summary>
    public Image Picture => _icon;

    /// <summary>The card with all parts of the tile, to which callers can add their own.</summary>
    public UIComponent Card => _card;

    public Action? Clicked { get => _button.Clicked; set => _button.Clicked = value; }

    /// <summary>Called when the state of the card's button changes. The argument is true while the pointer is over the card or presses it.</summary>
    public Action<bool>? Pointed { get; set; }

    /// <summary>How long it takes to make or grow the item, as text. Empty to hide it.</summary>
    public string Time { get; set => Set(ref field, value); } = "";

    /// <summary>The number on the card, usually how many of the item the player has. Empty to hide it.</summary>
    public string Count { get; set => Set(ref field, value); } = "";

    /// <summary>Whether a plus sign replaces the number. It means that the player has run out of the item and can click to get more.</summary>
    public bool HasPlus { get; set => Set(ref field, value); }

    /// <summary>What the player needs to unlock the item, such as "Level 19". It then replaces the other texts. Empty for an unlocked item.</summary>
    public string Lock { get; set => Set(ref field, value); } = "";

    public bool IsChosen
    {
        get;
        set
        {
            if (field == value)
                return;
            Set(ref field, value);
            MoveTo(value ? Lift : 0);
        }
    }

    /// <summary>Stores the new value of a property, and shows it.</summary>
    void Set<T>(ref T property, T value)
    {
        property = value;
        Refresh();
    }

    void Refresh()
    {
        bool isLocked = Lock != "", hasTime = !isLocked && Time != "";
        PaintCard(isLocked);
        ShowPicture(isLocked, hasTextBelow: isLocked || hasTime);
        ShowTextBelow(isLocked, hasTime);
        _countText.Text = Count;
        _count.Object.Active = !isLocked && !HasPlus && Count != "";
        _plus.Object.Active = !isLocked && HasPlus;
    }

    void PaintCard(bool isLocked)
    {
        var unlocked = IsChosen ? Palette.Card with { Lip = Tone.Leaf.Lip } : Palette.Card;
        _card.Shape = new BlockShape(isLocked ? Tone.Off : unlocked, 24, Lip) { Ring = IsChosen ? Tone.Leaf.Face : null };
    }

    /// <summary>Shows the picture, which moves up if there is a text below it. The lock covers the picture of a locked item.</summary>
    void ShowPicture(bool isLocked, bool hasTextBelow)
    {
        const float roomForText = 17;
        _icon.Rect.Position = new(0, Lip / 2 + (hasTextBelow ? roomForText : 0));
        _icon.InGrey(isLocked);
        _lock.Object.Active = isLocked;
    }

    /// <summary>Shows what a locked item requires, or how long an unlocked one takes.</summary>
    void ShowTextBelow(bool isLocked, bool hasTime)
    {
        const float sideMargin = 6, clockWidth = 30;
        float room = Rect.Size.X - 2 * sideMargin;
        _lockText.Object.Active = isLocked;
        _lockText.Text = Lock;
        Fit(_lockText, room);
        _time.Object.Active = hasTime;
        _time.Text = Time;
        Fit(_time.Label, room - clockWidth);
    }

    /// <summary>Gives a text its usual size, or smaller letters if it is too wide.</summary>
    static void Fit(Label text, float room)
    {
        text.FontSize = TextSize;
        text.FontSize *= MathF.Min(1, room / MathF.Max(1, text.Measure().X));
    }

    /// <summary>Raises the card to this height, or lowers it.</summary>
    void MoveTo(float height)
    {
        _move?.Kill();
        if (IsRunning)
            _move = this.Animate(_card.Rect.Shift.Y, height, .12f, up => _card.Rect.Shift = new(0, up), Ease.OutCubic).InRealTime();
        else
            _card.Rect.Shift = new(0, height);
    }
}

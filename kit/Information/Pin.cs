namespace Corvane.Kit;

/// <summary>A bubble that points at an object in the world and can be clicked. The tail of the bubble ends at the lower edge of the rectangle.</summary>
/// <remarks>It shows a picture and, if needed, a small sign on its corner and a ring with the progress. At first, the sign is a check mark.</remarks>
public sealed class Pin : UIComponent
{
    /// <summary>How far the tail reaches below the round part, in UI units.</summary>
    const float Tail = 20;

    readonly float _radius;
    readonly Button _button = new() { IgnoresDoubleClicks = true };
    readonly ShapeImage _bubble = new();
    readonly Image _picture;

    /// <summary>The state whose colours the bubble has, or null before the first one.</summary>
    State? _state;

    /// <summary>Contains the sign on the corner, if there is one.</summary>
    readonly Panel _corner = new();

    /// <summary>What the sign shows, or null without a sign. Kept so that the sign is only replaced if it changes.</summary>
    (string Glyph, Tone Tone)? _mark;

    /// <summary>The ring that shows the progress. Created when it is first needed, because most pins have none.</summary>
    Ring? _ring;

    public Pin(string icon, float radius = 46)
    {
        _radius = radius;
        _picture = Icons.Image(icon, radius * 1.62f);
        Icon = icon;
        _bubble.Add(_picture, _corner.On(Anchor.Center, radius * .78f, radius * .85f));
        Rect.Size = new(2 * radius, 2 * radius + Tail);
        Rect.Pivot = new(.5f, 0);
        With = [_button];
        Children = [_bubble.Sized(2 * radius, 2 * radius).In(Anchor.Top)];
        SetReady(true);
    }

    /// <summary>What a click on the pin can do at the moment. Each state has its own colours.</summary>
    public enum State
    {
        /// <summary>A click starts, finishes or collects something, or the pin only shows where something is. The bubble is white.</summary>
        Ready,

        /// <summary>The player has to wait, or to do something else first. Also used by pins that offer a building upgrade. The bubble is yellow.</summary>
        Waiting,

        /// <summary>A click could finish something, but the player lacks an item for it. The bubble has a red rim.</summary>
        Lacking,
    }

    public Action? Clicked { get => _button.Clicked; set => _button.Clicked = value; }

    /// <summary>The name of the picture.</summary>
    public string Icon
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            _picture.Sprite = App.Assets.Get<Sprite>(value);
        }
    }

    /// <summary>Changes the colours and the sign on the corner.</summary>
    /// <remarks>Pins are updated after every change of the player's items, so this allocates no memory if nothing is new.</remarks>
    /// <param name="state">The new state.</param>
    /// <param name="mark">The glyph and the colours of the sign. Null for no sign.</param>
    public void Show(State state, (string Glyph, Tone Tone)? mark = null)
    {
        if (_state != state)
        {
            _state = state;
            _bubble.Shape = CreateBubble(state);
        }
        if (_mark != mark)
        {
            _mark = mark;
            _corner.Object.DestroyChildren();
            if (mark is var (glyph, tone))
                _corner.Add(Badge.Sign(glyph, tone, 16));
        }
    }

    /// <summary>Shows a check mark if a click finishes something now, otherwise a yellow bubble without a sign.</summary>
    public void SetReady(bool isReady)
    {
        if (isReady)
            Show(State.Ready, ("check", Tone.Leaf));
        else
            Show(State.Waiting);
    }

    /// <summary>Shows how many of the needed items the player has: a ring around the picture, and in the end a check mark instead.</summary>
    public void ShowProgress(int have, int need)
    {
        bool isComplete = have >= need;
        SetReady(isComplete);
        if (!isComplete)
        {
            _ring ??= AddRing();
            _ring.Value = have / (float)need;
        }
        _ring?.Object.Active = !isComplete;
    }

    BubbleShape CreateBubble(State state)
    {
        var color = state == State.Waiting ? Palette.Butter : Palette.White;
        var tailEnd = new Vector2(_radius, 2 * _radius + Tail);
        return new(color, tailEnd, _radius) { Rim = state == State.Lacking ? Tone.Berry.Face : null };
    }

    Ring AddRing()
    {
        var ring = new Ring(Tone.Leaf, _radius - 2);
        _bubble.Add(ring);
        // Behind the picture.
        ring.Object.SiblingIndex = 0;
        return ring;
    }
}

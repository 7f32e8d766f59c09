namespace Corvane.Story;

/// <summary>The character at one side of the screen in a dialogue. Whoever speaks comes to the front, and is larger than the listener.</summary>
sealed class CharacterSlot : UIComponent
{
    /// <summary>The sizes of a speaking and a listening character, in UI units.</summary>
    const float SpeakerSize = 980, ListenerSize = 740;

    /// <summary>The duration of all movements, in seconds, and the distance from which a new character slides in, in UI units.</summary>
    const float StepTime = .26f, SlideDistance = 80;

    /// <summary>The positions of the characters' lower ends, from the side and from the lower edge of the screen, in UI units.</summary>
    static readonly Vector2 SpeakerFoot = new(340, -210), ListenerFoot = new(300, -40);

    readonly NewestLoad _pictures = new();
    Figure? _figure;

    /// <summary>How far the character has moved from the listener's position (0) to the speaker's (1), and the animation that changes this.</summary>
    float _front;
    Tween? _step;

    public CharacterSlot(bool isLeft)
    {
        IsLeft = isLeft;
        this.In(Anchor.Fill);
        With = [new Mask()];
    }

    public bool IsLeft { get; }

    /// <summary>The character, or null. A new one appears as soon as the picture is loaded.</summary>
    public CharacterData? Person
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Utils.Take(ref _figure).DestroyObject();
            _pictures.Cancel();
            if (value != null && !value.full.IsNull())
                _pictures.Show(this, App.Assets.LoadAsync<Sprite>(value.full.guid), Enter).Forget();
        }
    }

    public bool IsSpeaking
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            _figure?.IsQuiet = !value;
            _step?.Kill();
            _step = this.Animate(_front, value ? 1 : 0, StepTime, front => _front = front, Ease.OutCubic).InRealTime();
        }
    }

    /// <summary>Places the character for the current frame.</summary>
    /// <param name="shift">How far the character is moved towards the side of the screen, in UI units.</param>
    /// <param name="barHeight">The height of the lower black bar, which hides the listener's legs. The speaker is in front of it.</param>
    public void Arrange(float shift, float barHeight)
    {
        if (_figure == null)
            return;
        float hidden = barHeight * (1 - _front);
        Rect.Margins = new(0, 0, 0, hidden);
        var foot = Vector2.Lerp(ListenerFoot, SpeakerFoot, _front) - new Vector2(shift, hidden);
        _figure.Rect.Position = new(IsLeft ? foot.X : -foot.X, foot.Y);
        // The character looks as if breathing, once in three seconds.
        float breath = 1 + .005f * MathF.Sin((float)(App.Clock.Now % 3 / 3) * MathF.Tau);
        float size = float.Lerp(ListenerSize, SpeakerSize, _front) / SpeakerSize;
        _figure.Object.Scale = new(size, size * breath, 1);
    }

    void Enter(Sprite person)
    {
        var figure = _figure = new Figure(person, SpeakerSize)
        {
            IsMirrored = IsLeft,
            IsQuiet = !IsSpeaking,
            Rect = { Anchor = (IsLeft ? Anchor.BottomLeft : Anchor.BottomRight) with { Pivot = new(.5f, 0) } }
        };
        Object.AddChild(figure);
        // The previous character may still be stepping forward or back. A new one starts at the end of that movement.
        _step?.Kill();
        _front = IsSpeaking ? 1 : 0;
        figure.Animate(IsLeft ? -SlideDistance : SlideDistance, 0, StepTime, x => figure.Rect.Shift = new(x, 0), Ease.OutBack).InRealTime();
    }
}

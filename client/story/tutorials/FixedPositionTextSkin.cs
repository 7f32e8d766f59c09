namespace Corvane.Story;

/// <summary>Shows a dialogue during a scenario: the speaker in front of the lower black bar, the listener behind it.</summary>
public sealed class FixedPositionTextSkin : TutorialTextSkin
{
    /// <summary>The maximum width of a line, in UI units: usually, and in narrow windows. Steps can change it with the factor <c>wpart</c>.</summary>
    const float TextWidth = 560, NarrowTextWidth = 400;

    /// <summary>The distances of the speech bubble from the side and from the lower edge of the screen, in UI units.</summary>
    const float ToWords = 642, Height = 250;

    /// <summary>How far characters and bubble are moved towards the sides of the screen in narrow windows, in UI units.</summary>
    const float Outside = 165;

    readonly CharacterSlot[] _slots = [new(isLeft: false), new(isLeft: true)];

    /// <summary>The slot of the character who is speaking. Null before the first text of a dialogue.</summary>
    CharacterSlot? _speaking;

    public FixedPositionTextSkin() => Children = [.. _slots, Text];

    bool IsNarrow => Rect.Width < 1640;

    public override void ShowText(LString text, CharacterData? character, Pivot? pivot, float wpart)
    {
        if (!IsVisible)
        {
            // This is a new dialogue, so remove the characters of the last one.
            _speaking = null;
            Array.ForEach(_slots, slot => slot.Person = null);
        }
        base.ShowText(text, character, pivot, wpart);
        // Whatever the pivot is, a character stays on the same side. A new one replaces the listener, and the first of a dialogue is on the right.
        _speaking = Array.Find(_slots, slot => slot.Person == character) ?? Array.Find(_slots, slot => slot != _speaking)!;
        _speaking.Person = character;
        Array.ForEach(_slots, slot => slot.IsSpeaking = slot == _speaking);
        Text.Show(text, character, (IsNarrow ? NarrowTextWidth : TextWidth) * wpart);
        Arrange();
        Appear();
    }

    public override void LateUpdate()
    {
        base.LateUpdate();
        if (IsVisible)
            Arrange();
    }

    void Arrange()
    {
        float outside = IsNarrow ? Outside : 0;
        foreach (var slot in _slots)
            slot.Arrange(outside);
        bool isLeft = _speaking is { IsLeft: true };
        Text.Rect.Anchor = isLeft ? Anchor.BottomLeft : Anchor.BottomRight;
        Text.Rect.Position = new((ToWords - outside) * (isLeft ? 1 : -1), Height);
        Text.TailFrom = new(isLeft ? 0 : 1, .5f);
    }

    /// <summary>The character at one side of the screen.</summary>
    sealed class CharacterSlot : UIComponent
    {
        /// <summary>The sizes of a speaking and a listening character, in UI units. The listener is smaller, as if further away.</summary>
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

        /// <param name="outside">How far the character is moved towards the side of the screen, in UI units.</param>
        public void Arrange(float outside)
        {
            if (_figure == null)
                return;
            // The lower black bar hides the listener's legs, but the speaker is in front of it.
            float bar = letterBoxHeight * (1 - _front);
            Rect.Margins = new(0, 0, 0, bar);
            var foot = Vector2.Lerp(ListenerFoot, SpeakerFoot, _front) - new Vector2(outside, bar);
            _figure.Rect.Position = new(IsLeft ? foot.X : -foot.X, foot.Y);
            float size = float.Lerp(ListenerSize, SpeakerSize, _front) / SpeakerSize;
            // The character looks as if breathing.
            _figure.Object.Scale = new(size, size * (1 + .005f * MathF.Sin((float)(App.Clock.Now % 3 / 3) * MathF.Tau)), 1);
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
            _step?.Kill();
            _front = IsSpeaking ? 1 : 0;
            float start = IsLeft ? -SlideDistance : SlideDistance;
            figure.Animate(start, 0, StepTime, x => figure.Rect.Shift = new(x, 0), Ease.OutBack).InRealTime();
        }
    }
}

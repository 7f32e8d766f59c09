namespace Corvane.Story;

/// <summary>Shows a dialogue during a scenario: the speaker in front of the lower black bar, the listener behind it.</summary>
public sealed class FixedPositionTextSkin : TutorialTextSkin
{
    /// <summary>The maximum width of a line, in UI units: usually, and in narrow windows. Steps can change it with the factor <c>wpart</c>.</summary>
    const float TextWidth = 560, NarrowTextWidth = 400;

    /// <summary>How far characters and bubble are moved towards the sides of the screen in narrow windows, in UI units.</summary>
    const float NarrowShift = 165;

    /// <summary>The distances of the speech bubble from the speaker's side and from the lower edge of the screen, in UI units.</summary>
    static readonly Vector2 BubblePosition = new(642, 250);

    readonly CharacterSlot[] _slots = [new(isLeft: false), new(isLeft: true)];

    /// <summary>The slot of the character who is speaking. Null before the first text of a dialogue.</summary>
    CharacterSlot? _speaking;

    public FixedPositionTextSkin() => Children = [.. _slots, Text];

    /// <summary>Whether there is too little space between the two characters for a bubble of the usual width.</summary>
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
        float shift = IsNarrow ? NarrowShift : 0;
        foreach (var slot in _slots)
            slot.Arrange(shift, letterBoxHeight);
        bool isLeft = _speaking is { IsLeft: true };
        Text.Rect.Anchor = isLeft ? Anchor.BottomLeft : Anchor.BottomRight;
        Text.Rect.Position = new((BubblePosition.X - shift) * (isLeft ? 1 : -1), BubblePosition.Y);
        Text.TailFrom = new(isLeft ? 0 : 1, .5f);
    }
}

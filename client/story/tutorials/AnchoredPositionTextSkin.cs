namespace Corvane.Story;

/// <summary>Shows a text with a large character at the side of the screen, or with a small portrait if the character would hide something important.</summary>
/// <remarks>
/// A new text gets its position in the next frame, because the step may add the targets that it mustn't hide only after the text.
/// The position is then corrected for <see cref="Settling"/>, and afterwards only if the size of the screen changes.
/// </remarks>
public sealed class AnchoredPositionTextSkin : TutorialTextSkin
{
    const float TextWidth = 430;

    /// <summary>How long the position is still corrected after a new text, in seconds, because the step's targets may be moving.</summary>
    const float Settling = .6f;

    /// <summary>The maximum time that one frame counts towards <see cref="Settling"/>, in seconds, so that a single long frame doesn't end it.</summary>
    const float LongestFrame = .05f;

    readonly Image _figure = new() { KeepsAspect = true, Rect = { Size = new(1060), Anchor = Anchor.BottomLeft with { Pivot = new(.5f, 0) } } };
    readonly Panel _portrait = new() { Rect = { Size = default, Anchor = Anchor.BottomLeft } };
    readonly NewestLoad _pictures = new();
    readonly NeededAreas _needed;

    /// <summary>The text of the last step.</summary>
    LString? _said;

    /// <summary>The side of the screen that the current step prefers, or null.</summary>
    Pivot? _wanted;

    /// <summary>The current position, or null before a new character appears.</summary>
    TutorialPlaces.Place? _place;

    /// <summary>The rest of <see cref="Settling"/>, in seconds, or null before the current text has a position.</summary>
    float? _settling;

    /// <summary>The size of the screen for which the position was chosen.</summary>
    Vector2 _placedIn;

    public AnchoredPositionTextSkin()
    {
        _needed = new(Rect);
        Children = [_figure, _portrait, Text];
        // The character looks as if breathing. It faces the text, so it is mirrored on the left.
        _figure.Animate(0, 1, 1.5f, breath => _figure.Object.Scale = new(_place == TutorialPlaces.Place.Left ? -1 : 1, 1 + .01f * breath, 1), Ease.InOutSine)
            .InRealTime()
            .Repeat(backAndForth: true);
    }

    public override bool IsAbove => _place is TutorialPlaces.Place.TopRight or TutorialPlaces.Place.TopLeft;

    public override void ShowText(LString text, CharacterData? character, Pivot? pivot, float wpart)
    {
        bool isNewSpeaker = character != Speaker || !IsSeen;
        bool isSameText = !isNewSpeaker && ReferenceEquals(text, _said);
        base.ShowText(text, character, pivot, wpart);
        _said = text;
        _wanted = pivot;
        _settling = isSameText && !IsLeaving ? Settling : null;
        // The text of the last step stays where it is, and doesn't appear letter by letter again.
        if (isSameText)
            return;
        Text.Show(text, character, TextWidth * wpart);
        if (!isNewSpeaker)
            return;
        _place = null;
        if (character != null)
            SetImage(character);
    }

    public override void LateUpdate()
    {
        base.LateUpdate();
        if (!IsShown || !NeedsPlace())
            return;
        // A text that is hidden by a press reappears after it, at its new position.
        bool appears = _settling == null && !IsHiddenByPress;
        _settling ??= Settling;
        _placedIn = Rect.Local.Size;
        bool moves = ChoosePlace();
        if (appears)
            Appear();
        if (appears && moves)
            SlideIn();
    }

    bool NeedsPlace()
    {
        if (_settling == null || _placedIn != Rect.Local.Size)
            return true;
        _settling -= MathF.Min(App.Clock.RealDelta, LongestFrame);
        return _settling > 0;
    }

    /// <summary>Moves character and text to the position at which they cover the fewest important parts of the screen.</summary>
    /// <returns>Whether that is another position than before.</returns>
    bool ChoosePlace()
    {
        Rect.LayoutNow();
        var places = new TutorialPlaces(new(Rect.Width, Rect.Height), new(Text.Rect.Width, Text.Rect.Height), _needed.Find(), letterBoxHeight);
        var best = places.FindBest(startsLeft: _wanted is { x: <= .5f }, _place);
        bool moves = best != _place;
        _place = best;
        Arrange(places, best);
        return moves;
    }

    void Arrange(TutorialPlaces places, TutorialPlaces.Place place)
    {
        bool isLeft = TutorialPlaces.IsLeft(place), isLarge = TutorialPlaces.IsLarge(place);
        // The lower part of the figure is below the edge of the screen.
        _figure.Rect.Position = new(places.GetFigureX(place), -236);
        _figure.Enabled = isLarge && Speaker != null;
        _portrait.Object.Active = !isLarge && Speaker != null;
        _portrait.Rect.Position = places.GetPerson(place).Center;
        Text.Rect.Anchor = Anchor.BottomLeft with { Pivot = new(isLeft ? 0 : 1, .5f) };
        var area = places.GetText(place);
        Text.Rect.Position = new(isLeft ? area.X : area.Right, area.Center.Y);
        Text.Bubble.TailFrom = new(isLeft ? 0 : 1, isLarge ? .62f : .5f);
        Text.Bubble.TailLength = Speaker == null ? 0 : isLarge ? 52 : 34;
    }

    void SlideIn()
    {
        float from = _place == TutorialPlaces.Place.Left ? -80 : 80;
        _figure.Animate(from, 0, .26f, x => _figure.Rect.Shift = new(x, 0), Ease.OutBack).InRealTime();
    }

    void SetImage(CharacterData speaker)
    {
        _pictures.Cancel();
        _figure.Sprite = null;
        _portrait.Object.DestroyChildren();
        if (App.Assets.Find<Sprite>(speaker.icon.guid) is { } face)
            _portrait.Object.AddChild(new Portrait(face, Tone.Honey.Light, TutorialPlaces.PortraitRadius));
        if (!speaker.full.IsNull())
            _pictures.Show(this, App.Assets.LoadAsync<Sprite>(speaker.full.guid), picture => _figure.Sprite = picture).Forget();
    }
}

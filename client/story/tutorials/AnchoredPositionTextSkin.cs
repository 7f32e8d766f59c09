using Corvane.Gui;

namespace Corvane.Story;

/// <summary>Shows a text beside a large character, or beside a small portrait if the large one would hide something important.</summary>
/// <remarks>A new text appears in the next <see cref="LateUpdate"/>, because the step may add the targets that the text mustn't hide after the text.</remarks>
public sealed class AnchoredPositionTextSkin : TutorialTextSkin
{
    /// <summary>The maximum width of a line, in UI units. Steps can change it with the factor <c>wpart</c>.</summary>
    const float TextWidth = 430;

    /// <summary>How long the position is still corrected after the start of a step, in seconds, because the step's targets may be moving.</summary>
    const float SettlingTime = .6f;

    readonly SpeakerPicture _picture = new();
    readonly NeededAreas _needed;

    /// <summary>The text of the current step, or of the last one that had a text.</summary>
    LString? _text;

    /// <summary>Whether the text is invisible until it has a position. False if the last step had the same text, which then simply stays.</summary>
    bool _waitsForPlace;

    /// <summary>Whether the step wants the character on the left, if there is space.</summary>
    bool _prefersLeft;

    /// <summary>The current position of character and text. Null for a new character, who doesn't have one yet.</summary>
    TutorialPlaces.Place? _place;

    /// <summary>The size of the screen for which the position was chosen.</summary>
    Vector2 _placedIn;

    /// <summary>The rest of <see cref="SettlingTime"/>, in seconds.</summary>
    float _untilSettled;

    public AnchoredPositionTextSkin()
    {
        _needed = new(Rect);
        Children = [_picture, Text];
    }

    public override bool IsAbove => _place is { Look: TutorialPlaces.Look.TopPortrait };

    bool IsSettled => _untilSettled <= 0 && _placedIn == Rect.Local.Size;

    public override void ShowText(LString text, CharacterData? character, Pivot? pivot, float wpart)
    {
        // These compare the new step with the last one, so they come before the call of the base method.
        bool isNewSpeaker = character != Speaker || !IsVisible;
        bool isNewText = isNewSpeaker || !ReferenceEquals(text, _text);
        base.ShowText(text, character, pivot, wpart);
        _text = text;
        _waitsForPlace = isNewText || IsLeaving;
        _prefersLeft = pivot is { x: <= .5f };
        _untilSettled = SettlingTime;
        if (isNewText)
            Text.Show(text, character, TextWidth * wpart);
        if (isNewSpeaker)
        {
            _place = null;
            if (character != null)
                _picture.SetImage(character);
        }
    }

    public override void LateUpdate()
    {
        base.LateUpdate();
        if (!HasText || IsSettled)
            return;
        // A frame counts as at most .05 seconds, so that a single long one doesn't end the corrections.
        _untilSettled -= MathF.Min(App.Clock.RealDelta, .05f);
        var last = _place;
        Arrange();
        // If the player is pressing something that hides the text, the base class shows it after the press.
        if (_waitsForPlace && !IsHiddenByPress)
        {
            Appear();
            if (_place != last)
                _picture.SlideIn();
        }
        _waitsForPlace = false;
    }

    /// <summary>Moves character and text to the position at which they hide the fewest important parts of the screen.</summary>
    void Arrange()
    {
        Rect.LayoutNow();
        _placedIn = Rect.Local.Size;
        // Screens that blur the world have their close button at the top right, so the skip button is at the left.
        bool isSkipButtonRight = !ScreenController.Instance.IsWorldBlurred;
        var places = new TutorialPlaces(_placedIn, Text.Rect.Local.Size, _needed.Find(), letterBoxHeight, isSkipButtonRight);
        var layout = places.FindBest(_prefersLeft, _place);
        _place = layout.Place;
        _picture.Object.Active = Speaker != null;
        _picture.MoveTo(layout);
        ArrangeText(layout.Text, layout.Place.IsLeft, isLarge: layout.Place.Look == TutorialPlaces.Look.Figure);
    }

    void ArrangeText(RectF area, bool isLeft, bool isLarge)
    {
        // The middle of the edge beside the character, from which the bubble grows when it appears.
        var edge = new Vector2(isLeft ? 0 : 1, .5f);
        Text.Rect.Anchor = Anchor.BottomLeft with { Pivot = edge };
        Text.Rect.Position = area.Min + edge * area.Size;
        // The tail points at the mouth of a large character, which is above the middle of the bubble, or at the middle of a portrait.
        var (height, length) = isLarge ? (.62f, 52) : (.5f, 34);
        Text.TailFrom = edge with { Y = height };
        Text.TailLength = Speaker == null ? 0 : length;
    }
}

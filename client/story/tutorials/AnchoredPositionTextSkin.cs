using Corvane.Gui;
using Corvane.Kit;

namespace Corvane.Story;

/// <summary>Shows a text with a large character at the side of the screen, or with a small portrait if the character would hide something important.</summary>
public sealed class AnchoredPositionTextSkin : TutorialTextSkin
{
    const float TextWidth = 430;

    /// <summary>The size of the area that a large character covers in the lower corner of the screen, in UI units.</summary>
    const float FigureWidth = 650, FigureHeight = 830;

    /// <summary>The distances from the side of the screen to the centre of a large character and to the speech bubble, in UI units.</summary>
    const float ToFigure = 322, ToWords = 626;

    /// <summary>How far a large character is moved out of the screen in narrow windows, in UI units.</summary>
    const float Outside = 165;

    /// <summary>The limits for the lower edge of the bubble beside a large character, in UI units. Beyond them, its tail wouldn't point at the mouth.</summary>
    const float LowestWords = 110, HighestWords = 400;

    /// <summary>How far the board with the name sticks out above the speech bubble, in UI units.</summary>
    const float Board = 30;

    /// <summary>The space to leave free at the top of the screen, in UI units: for the counters alone, and for the counters and the skip button.</summary>
    const float Top = 138, TopBelowSkip = 256;

    const float PortraitRadius = 84;

    /// <summary>The distance between a portrait and the edge of the screen, in UI units.</summary>
    const float Side = 36;

    /// <summary>
    /// The time during which the character's position is still corrected after a new text, in seconds, because the step's targets may be
    /// moving.
    /// </summary>
    const float Settling = .6f;

    /// <summary>The maximum time that one frame counts towards <see cref="Settling"/>, in seconds, so that a single long frame doesn't end it.</summary>
    const float LongestFrame = .05f;

    readonly Image _figure = new() { KeepsAspect = true, Rect = { Size = new(1060), Anchor = Anchor.BottomLeft with { Pivot = new(.5f, 0) } } };
    readonly Panel _portrait = new() { Rect = { Size = default, Anchor = Anchor.BottomLeft } };

    /// <summary>The request for the character's picture. A new request interrupts the previous one.</summary>
    readonly InterruptibleProcess _process = new();

    /// <summary>The areas that the character and the text shouldn't hide, and how important each of them is.</summary>
    readonly List<(RectF Area, float Weight)> _needed = [];

    LString? _said;
    Pivot? _wanted;
    Placement? _placement;
    bool _isPlaced;
    float _settling;
    Vector2 _placedIn;

    public AnchoredPositionTextSkin()
    {
        Children = [_figure, _portrait, Text];
        // The character looks as if breathing.
        _figure.Animate(0, 1, 1.5f, breath => _figure.Object.Scale = new(_placement == Placement.Left ? -1 : 1, 1 + .01f * breath, 1), Ease.InOutSine)
            .InRealTime()
            .Repeat(backAndForth: true);
    }

    public override bool IsAbove => _placement is Placement.TopRight or Placement.TopLeft;

    enum Placement
    {
        Right,
        Left,
        TopRight,
        TopLeft,
        BottomRight,
        BottomLeft,
    }

    public override void ShowText(LString text, CharacterData? character, Pivot? pivot, float wpart)
    {
        bool isNew = character != Speaker || !IsSeen;
        base.ShowText(text, character, pivot, wpart);
        // If the text is the same as in the last step, don't show its letters one by one again.
        bool isSaid = !isNew && ReferenceEquals(text, _said);
        (_said, _wanted, _isPlaced, _settling) = (text, pivot, isSaid && !IsLeaving, Settling);
        if (isNew)
            _placement = null;
        if (!isSaid)
            Text.Show(text, character, TextWidth * wpart);
        SetImage(isNew).Forget();
    }

    public override void LateUpdate()
    {
        base.LateUpdate();
        // The text is positioned here and not in ShowText because it must not hide the step's targets, and the step may add these only after the text.
        if (!IsShown || _isPlaced && _placedIn == Rect.Local.Size && (_settling -= MathF.Min(App.Clock.RealDelta, LongestFrame)) <= 0)
            return;
        _placedIn = Rect.Local.Size;
        bool appears = !_isPlaced && !IsHiddenByPress;
        _isPlaced = true;
        var placement = FindPlacement();
        bool moves = placement != _placement;
        ApplyPlacement(placement);
        if (!appears)
            return;
        Appear();
        if (moves)
            SlideIn();
    }

    bool IsNarrow => Rect.Width < 1640;

    /// <summary>Returns the position at which character and text cover the fewest important parts of the screen. Prefers the current position.</summary>
    Placement FindPlacement()
    {
        Rect.LayoutNow();
        FindNeeded();
        Placement[] placements = _wanted is { x: <= .5f }
            ? [Placement.Left, Placement.Right, Placement.TopLeft, Placement.TopRight, Placement.BottomLeft, Placement.BottomRight]
            : [Placement.Right, Placement.Left, Placement.TopRight, Placement.TopLeft, Placement.BottomRight, Placement.BottomLeft];
        // Use a portrait only if a large character would hide this much more of the important areas, in square UI units.
        const float Portrait = 6000;
        return placements.MinBy(placement =>
            GetHidden(placement) + (IsLarge(placement) ? 0 : Portrait) + (placement == _placement ? 0 : 200 * Array.IndexOf(placements, placement) + 100));
    }

    /// <summary>Returns how much of the important areas the character and the text would hide at a position.</summary>
    float GetHidden(Placement placement)
    {
        var (words, person) = (GetWords(placement), GetPerson(placement));
        return GetHidden(words with { Height = words.Height + Board }) + GetHidden(person);
    }

    float GetHidden(RectF area) => _needed.Sum(needed => needed.Weight * needed.Area.GetOverlap(area));

    /// <summary>Collects the areas that should stay visible: the targets, arrows and hands of the step, and with less weight the open screen.</summary>
    void FindNeeded()
    {
        // The margins around targets, hand paths and bottom panels, in UI units. Tooltips appear above bottom panels.
        const float Light = 30, Hand = 50, Explained = 110;
        _needed.Clear();
        foreach (var target in TutorialBehaviour.Instance.Targets)
            AddNeeded(target, Light);
        foreach (var arrow in TutorialBehaviour.Instance.Arrows)
            AddNeeded(arrow.Object, 0);
        foreach (var hand in TutorialBehaviour.Instance.Hands)
            AddPath([.. hand.ScreenPath], Hand);
        if (ScreenController.Instance.Peek() is not { } screen || screen is Gui.Shell.MainScreen)
            return;
        var window = screen.Object.GetBelow<IWindow>() as UIComponent;
        AddNeeded((window ?? screen).Object, window is BottomPanel ? Explained : 0, weight: .2f);
    }

    void AddPath(Vector2[] corners, float border)
    {
        const int Pieces = 6;
        for (int piece = 0; piece < (corners.Length - 1) * Pieces; piece++)
        {
            var point = Vector2.Lerp(corners[piece / Pieces], corners[piece / Pieces + 1], piece % Pieces / (float)Pieces);
            AddArea(new(point.X, point.Y, 0, 0), border);
        }
    }

    /// <summary>Adds the area of an object to those that should stay visible.</summary>
    /// <param name="thing">The object. Ignored if it is hidden.</param>
    /// <param name="border">The margin around the object, in UI units.</param>
    /// <param name="weight">How important the area is.</param>
    void AddNeeded(SceneObject thing, float border, float weight = 1)
    {
        if (thing.Alive() is { IsLive: true })
            AddArea(TutorialTargets.GetArea(thing), border, weight);
    }

    void AddArea(RectF seen, float border, float weight = 1)
    {
        if (Rect.FromScreen(seen.Min, out var min) && Rect.FromScreen(seen.Max, out var max))
            _needed.Add((RectF.FromCorners(min - Rect.Local.Min, max - Rect.Local.Min).Grow(border), weight));
    }

    RectF GetPerson(Placement placement)
    {
        float width = Rect.Width, reach = FigureWidth - (IsNarrow ? Outside : 0);
        if (IsLarge(placement))
            return new(placement == Placement.Left ? 0 : width - reach, 0, reach, FigureHeight);
        const float Size = 2 * PortraitRadius;
        return new(
            IsLeft(placement) ? Side : width - Side - Size,
            placement is Placement.BottomRight or Placement.BottomLeft ? Side + letterBoxHeight : Rect.Height - GetTop(placement) - Size,
            Size, Size);
    }

    RectF GetWords(Placement placement)
    {
        var size = new Vector2(Text.Rect.Width, Text.Rect.Height);
        float side = IsLarge(placement) ? ToWords - (IsNarrow ? Outside : 0) : Side + 2 * PortraitRadius + 44;
        float bottom = IsLarge(placement) ? 236
            : placement is Placement.BottomRight or Placement.BottomLeft ? Side + letterBoxHeight
            : Rect.Height - GetTop(placement) - size.Y;
        var area = new RectF(IsLeft(placement) ? side : Rect.Width - side - size.X, bottom, size.X, size.Y);
        return IsLarge(placement) ? MakeRoom(area) : area;
    }

    /// <summary>Moves the speech bubble of a large character up or down if it hides less there.</summary>
    RectF MakeRoom(RectF usual)
    {
        var (best, least) = (usual, GetHidden(usual with { Height = usual.Height + Board }));
        foreach (var (needed, _) in _needed)
            foreach (float bottom in (ReadOnlySpan<float>)[needed.Top, needed.Y - usual.Height - Board])
            {
                var moved = usual with { Y = bottom };
                float hidden = bottom is > LowestWords and < HighestWords ? GetHidden(moved with { Height = moved.Height + Board }) : least;
                if (hidden < least)
                    (best, least) = (moved, hidden);
            }
        return best;
    }

    static float GetTop(Placement placement) => placement == Placement.TopRight && !ScreenController.Instance.IsWorldBlurred ? TopBelowSkip : Top;

    static bool IsLeft(Placement placement) => placement is Placement.Left or Placement.TopLeft or Placement.BottomLeft;

    static bool IsLarge(Placement placement) => placement is Placement.Left or Placement.Right;

    void ApplyPlacement(Placement placement)
    {
        _placement = placement;
        bool isLeft = IsLeft(placement), isLarge = IsLarge(placement);
        float toFigure = ToFigure - (IsNarrow ? Outside : 0);
        _figure.Rect.Position = new(isLeft ? toFigure : Rect.Width - toFigure, -236);
        _figure.Enabled = isLarge && Speaker != null;
        _portrait.Object.Active = !isLarge && Speaker != null;
        _portrait.Rect.Position = GetPerson(placement).Center;
        Text.Rect.Anchor = Anchor.BottomLeft with { Pivot = new(isLeft ? 0 : 1, .5f) };
        var words = GetWords(placement);
        Text.Rect.Position = new(isLeft ? words.X : words.Right, words.Center.Y);
        Text.Bubble.TailFrom = new(isLeft ? 0 : 1, isLarge ? .62f : .5f);
        Text.Bubble.TailLength = Speaker == null ? 0 : isLarge ? 52 : 34;
    }

    void SlideIn()
    {
        float from = _placement == Placement.Left ? -80 : 80;
        _figure.Animate(from, 0, .26f, x => _figure.Rect.Shift = new(x, 0), Ease.OutBack).InRealTime();
    }

    async Task SetImage(bool isNew)
    {
        if (!isNew || Speaker is not { } speaker)
            return;
        var token = _process.New();
        _figure.Sprite = null;
        _portrait.Object.DestroyChildren();
        if (App.Assets.Find<Sprite>(speaker.icon.guid) is { } face)
            _portrait.Object.AddChild(new Portrait(face, Tone.Honey.Light, PortraitRadius));
        if (speaker.full.IsNull())
            return;
        var picture = await App.Assets.LoadAsync<Sprite>(speaker.full.guid);
        if (!token.interrupted && !IsDestroyed)
            _figure.Sprite = picture;
    }
}

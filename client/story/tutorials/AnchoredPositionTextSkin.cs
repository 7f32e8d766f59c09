using Corvane.Gui;
using Corvane.Kit;

namespace Corvane.Story;

/// <summary>Somebody stands large at the side of the screen and talks. Where that would hide what the player needs, only their portrait is shown.</summary>
public sealed class AnchoredPositionTextSkin : TutorialTextSkin
{
    const float TextWidth = 430;

    /// <summary>Of somebody at the side: how far they reach into the screen, and up to their hat.</summary>
    const float FigureWidth = 650, FigureHeight = 830;

    /// <summary>From the edge of the screen to the middle of somebody, and to their words.</summary>
    const float ToFigure = 322, ToWords = 626;

    /// <summary>In narrow windows they stand partly outside.</summary>
    const float Outside = 165;

    /// <summary>Between these, words still belong to somebody's mouth.</summary>
    const float LowestWords = 110, HighestWords = 400;

    /// <summary>The board with the name reaches out of the words by that much.</summary>
    const float Board = 30;

    /// <summary>The counters lie above. Over the land, so does the way out of the lesson at the right.</summary>
    const float Top = 138, TopBelowSkip = 256;

    const float PortraitRadius = 84;

    /// <summary>From a portrait to the edge.</summary>
    const float Side = 36;

    /// <summary>Seconds for which what the player needs may still move to its place: they make room for it.</summary>
    const float Settling = .6f;

    /// <summary>Long frames count as shorter ones: on a slow device everything needs longer to its place.</summary>
    const float LongestFrame = .05f;

    readonly Image _figure = new() { KeepsAspect = true, Rect = { Size = new(1060), Anchor = Anchor.BottomLeft with { Pivot = new(.5f, 0) } } };
    readonly Panel _portrait = new() { Rect = { Size = default, Anchor = Anchor.BottomLeft } };

    /// <summary>Loading pictures: only the last one counts.</summary>
    readonly InterruptibleProcess _process = new();

    /// <summary>What must stay in sight, and how much that matters.</summary>
    readonly List<(RectF Area, float Weight)> _needed = [];

    LString? _said;
    Pivot? _wanted;
    Place? _place;
    bool _isPlaced;
    float _settling;
    Vector2 _placedIn;

    public AnchoredPositionTextSkin()
    {
        Children = [_figure, _portrait, Text];
        // As if they breathed.
        _figure.Animate(0, 1, 1.5f, breath => _figure.Object.Scale = new(_place == Place.Left ? -1 : 1, 1 + .01f * breath, 1), Ease.InOutSine).InRealTime().Repeat(backAndForth: true);
    }

    public override bool IsAbove => _place is Place.TopRight or Place.TopLeft;

    enum Place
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
        // Two steps may have the same words. Nobody reads them twice.
        bool isSaid = !isNew && ReferenceEquals(text, _said);
        (_said, _wanted, _isPlaced, _settling) = (text, pivot, isSaid && !IsLeaving, Settling);
        if (isNew)
            _place = null;
        if (!isSaid)
            Text.Show(text, character, TextWidth * wpart);
        SetImage(isNew).Forget();
    }

    public override void LateUpdate()
    {
        base.LateUpdate();
        // Only when all of the step is there, it is known what must stay in sight.
        if (!IsShown || _isPlaced && _placedIn == Rect.Local.Size && (_settling -= MathF.Min(App.Clock.RealDelta, LongestFrame)) <= 0)
            return;
        _placedIn = Rect.Local.Size;
        bool appears = !_isPlaced && !IsQuiet;
        _isPlaced = true;
        var place = FindPlace();
        bool moves = place != _place;
        Put(place);
        if (!appears)
            return;
        Appear();
        if (moves)
            SlideIn();
    }

    bool IsNarrow => Rect.Width < 1640;

    /// <summary>Where they hide the least. Without need they don't change their place.</summary>
    Place FindPlace()
    {
        Rect.LayoutNow();
        FindNeeded();
        Place[] places = _wanted is { x: <= .5f }
            ? [Place.Left, Place.Right, Place.TopLeft, Place.TopRight, Place.BottomLeft, Place.BottomRight]
            : [Place.Right, Place.Left, Place.TopRight, Place.TopLeft, Place.BottomRight, Place.BottomLeft];
        // Large ones may stand in the light around something, but not before it.
        const float Portrait = 6000;
        return places.MinBy(place => GetHidden(place) + (IsLarge(place) ? 0 : Portrait) + (place == _place ? 0 : 200 * Array.IndexOf(places, place) + 100));
    }

    /// <summary>How much of what the player needs would lie below them.</summary>
    float GetHidden(Place place)
    {
        var (words, person) = (GetWords(place), GetPerson(place));
        return GetHidden(words with { Height = words.Height + Board }) + GetHidden(person);
    }

    float GetHidden(RectF area) => _needed.Sum(needed => needed.Weight * needed.Area.GetOverlap(area));

    /// <summary>Most of all what the step shows, with the way of the hand. Then the screen that is open.</summary>
    void FindNeeded()
    {
        // Of the light around it, of the hand on its way, and of what explains the tools of a panel.
        const float Light = 30, Hand = 50, Explained = 110;
        _needed.Clear();
        foreach (var target in TutorialBehaviour.Instance.Targets)
            AddNeeded(target, Light);
        foreach (var arrow in TutorialBehaviour.Instance.Arrows)
            AddNeeded(arrow.Object, 0);
        foreach (var hand in TutorialBehaviour.Instance.Hands)
            AddWay([.. hand.Way], Hand);
        if (ScreenController.Instance.Peek() is not { } screen || screen is Gui.Shell.MainScreen)
            return;
        var window = screen.Object.GetBelow<IWindow>() as UIComponent;
        AddNeeded((window ?? screen).Object, window is BottomPanel ? Explained : 0, weight: .2f);
    }

    void AddWay(Vector2[] corners, float border)
    {
        const int Pieces = 6;
        for (int piece = 0; piece < (corners.Length - 1) * Pieces; piece++)
        {
            var point = Vector2.Lerp(corners[piece / Pieces], corners[piece / Pieces + 1], piece % Pieces / (float)Pieces);
            AddArea(new(point.X, point.Y, 0, 0), border);
        }
    }

    /// <summary>In units from the bottom left.</summary>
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

    RectF GetPerson(Place place)
    {
        float width = Rect.Width, reach = FigureWidth - (IsNarrow ? Outside : 0);
        if (IsLarge(place))
            return new(place == Place.Left ? 0 : width - reach, 0, reach, FigureHeight);
        const float Size = 2 * PortraitRadius;
        return new(IsLeft(place) ? Side : width - Side - Size, place is Place.BottomRight or Place.BottomLeft ? Side + letterBoxHeight : Rect.Height - GetTop(place) - Size, Size, Size);
    }

    RectF GetWords(Place place)
    {
        var size = new Vector2(Text.Rect.Width, Text.Rect.Height);
        float side = IsLarge(place) ? ToWords - (IsNarrow ? Outside : 0) : Side + 2 * PortraitRadius + 44;
        float bottom = IsLarge(place) ? 236 : place is Place.BottomRight or Place.BottomLeft ? Side + letterBoxHeight : Rect.Height - GetTop(place) - size.Y;
        var area = new RectF(IsLeft(place) ? side : Rect.Width - side - size.X, bottom, size.X, size.Y);
        return IsLarge(place) ? MakeRoom(area) : area;
    }

    /// <summary>Beside somebody large, words may also lie above or below what they would hide.</summary>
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

    static float GetTop(Place place) => place == Place.TopRight && !ScreenController.Instance.IsWorldBlurred ? TopBelowSkip : Top;

    static bool IsLeft(Place place) => place is Place.Left or Place.TopLeft or Place.BottomLeft;

    static bool IsLarge(Place place) => place is Place.Left or Place.Right;

    void Put(Place place)
    {
        _place = place;
        bool isLeft = IsLeft(place), isLarge = IsLarge(place);
        float toFigure = ToFigure - (IsNarrow ? Outside : 0);
        _figure.Rect.Position = new(isLeft ? toFigure : Rect.Width - toFigure, -236);
        _figure.Enabled = isLarge && Speaker != null;
        _portrait.Object.Active = !isLarge && Speaker != null;
        _portrait.Rect.Position = GetPerson(place).Center;
        Text.Rect.Anchor = Anchor.BottomLeft with { Pivot = new(isLeft ? 0 : 1, .5f) };
        var words = GetWords(place);
        Text.Rect.Position = new(isLeft ? words.X : words.Right, words.Center.Y);
        Text.Bubble.TailFrom = new(isLeft ? 0 : 1, isLarge ? .62f : .5f);
        Text.Bubble.TailLength = Speaker == null ? 0 : isLarge ? 52 : 34;
    }

    void SlideIn()
    {
        float from = _place == Place.Left ? -80 : 80;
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

using Corvane.Gui;

namespace Corvane.Story;

/// <summary>Computes where a tutorial's character and text fit on the screen, and how much each position would hide.</summary>
/// <param name="screen">The size of the screen, in UI units.</param>
/// <param name="text">The size of the speech bubble, in UI units.</param>
/// <param name="needed">The areas that should stay visible, from the bottom left corner of the screen, and how important each of them is.</param>
/// <param name="bottomBar">The height of the letterbox bar at the bottom, in UI units. 0 if there is none.</param>
sealed class TutorialPlaces(Vector2 screen, Vector2 text, IReadOnlyList<(RectF Area, float Weight)> needed, float bottomBar)
{
    public const float PortraitRadius = 84;

    /// <summary>The size of the area that a large character covers in the lower corner of the screen, in UI units.</summary>
    const float FigureWidth = 650, FigureHeight = 830;

    /// <summary>The distances from the side of the screen to the centre of a large character and to its speech bubble, in UI units.</summary>
    const float ToFigure = 322, ToText = 626;

    /// <summary>The usual lower edge of the bubble beside a large character, and the limits for moving it, in UI units.</summary>
    /// <remarks>Beyond these limits, the bubble's tail wouldn't point at the mouth.</remarks>
    const float UsualBottom = 236, LowestBottom = 110, HighestBottom = 400;

    /// <summary>How far the board with the name sticks out above the speech bubble, in UI units.</summary>
    const float Board = 30;

    /// <summary>The space to leave free at the top of the screen, in UI units: for the counters alone, and for the counters and the skip button.</summary>
    const float Top = 138, TopBelowSkip = 256;

    /// <summary>The distances from a portrait to the edge of the screen and to its speech bubble, in UI units.</summary>
    const float Side = 36, PortraitGap = 44;

    /// <summary>How far a large character is moved out of the screen, in UI units. This saves space in narrow windows.</summary>
    readonly float _outside = screen.X < 1640 ? 165 : 0;

    public enum Place
    {
        // A large character in a lower corner
        Right,
        Left,

        // A small portrait
        TopRight,
        TopLeft,
        BottomRight,
        BottomLeft,
    }

    public static bool IsLeft(Place place) => place is Place.Left or Place.TopLeft or Place.BottomLeft;

    public static bool IsLarge(Place place) => place is Place.Left or Place.Right;

    /// <summary>Returns the position at which character and text hide the fewest important areas.</summary>
    /// <param name="current">The current position, which is kept if others are hardly better, or null.</param>
    public Place FindBest(bool startsLeft, Place? current)
    {
        // What counts like hidden area, in square UI units: a portrait, which should only replace a large character that hides too much; a change of the
        // position, so that the character stays where possible; and each step down the list, so that its order decides between almost equal positions.
        const float ForPortrait = 6000, ForChange = 100, ForRank = 200;
        Place[] places = startsLeft
            ? [Place.Left, Place.Right, Place.TopLeft, Place.TopRight, Place.BottomLeft, Place.BottomRight]
            : [Place.Right, Place.Left, Place.TopRight, Place.TopLeft, Place.BottomRight, Place.BottomLeft];
        return places.MinBy(place =>
        {
            float hidden = GetHiddenByText(GetText(place)) + GetHidden(GetPerson(place));
            if (!IsLarge(place))
                hidden += ForPortrait;
            return place == current ? hidden : hidden + ForChange + ForRank * Array.IndexOf(places, place);
        });
    }

    /// <summary>Returns the horizontal centre of a large character, from the left edge of the screen.</summary>
    public float GetFigureX(Place place) => IsLeft(place) ? ToFigure - _outside : screen.X - (ToFigure - _outside);

    public RectF GetPerson(Place place)
    {
        if (IsLarge(place))
        {
            float reach = FigureWidth - _outside;
            return new(place == Place.Left ? 0 : screen.X - reach, 0, reach, FigureHeight);
        }
        const float Size = 2 * PortraitRadius;
        return new(IsLeft(place) ? Side : screen.X - Side - Size, GetPortraitBottom(place, Size), Size, Size);
    }

    /// <summary>Returns the area of the speech bubble. Beside a large character, the bubble moves up or down if it hides less there.</summary>
    public RectF GetText(Place place)
    {
        bool isLarge = IsLarge(place);
        float side = isLarge ? ToText - _outside : Side + 2 * PortraitRadius + PortraitGap;
        float bottom = isLarge ? UsualBottom : GetPortraitBottom(place, text.Y);
        var usual = new RectF(IsLeft(place) ? side : screen.X - side - text.X, bottom, text.X, text.Y);
        return isLarge ? MakeRoom(usual) : usual;
    }

    /// <summary>Returns the lower edge of a portrait or its text.</summary>
    float GetPortraitBottom(Place place, float height)
    {
        if (place is Place.BottomRight or Place.BottomLeft)
            return Side + bottomBar;
        // The skip button is at the top right, except above screens that blur the world.
        bool isBelowSkip = place == Place.TopRight && !ScreenController.Instance.IsWorldBlurred;
        return screen.Y - (isBelowSkip ? TopBelowSkip : Top) - height;
    }

    /// <summary>Moves the speech bubble directly above or below one of the important areas if it hides less there.</summary>
    RectF MakeRoom(RectF usual)
    {
        var best = usual;
        float least = GetHiddenByText(usual);
        foreach (var (area, _) in needed)
            foreach (float bottom in (ReadOnlySpan<float>)[area.Top, area.Y - usual.Height - Board])
            {
                if (bottom is <= LowestBottom or >= HighestBottom)
                    continue;
                var moved = usual with { Y = bottom };
                float hidden = GetHiddenByText(moved);
                if (hidden < least)
                    (best, least) = (moved, hidden);
            }
        return best;
    }

    float GetHiddenByText(RectF bubble) => GetHidden(bubble with { Height = bubble.Height + Board });

    float GetHidden(RectF area) => needed.Sum(other => other.Weight * other.Area.GetOverlap(area));
}

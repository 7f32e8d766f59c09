namespace Corvane.Story;

/// <summary>Finds the place for a tutorial's character and speech bubble where they hide the least of what the player needs.</summary>
/// <remarks>All sizes and positions are in UI units. Positions are measured from the bottom left corner of the screen.</remarks>
/// <param name="screen">The size of the screen.</param>
/// <param name="bubble">The size of the speech bubble.</param>
/// <param name="needed">The areas that should stay visible, and how important each of them is.</param>
/// <param name="bottomBar">The height of the letterbox bar at the bottom. 0 if there is none.</param>
/// <param name="isSkipButtonRight">Whether the button that skips the tutorial is at the top right. Otherwise, it is at the top left.</param>
sealed class TutorialPlaces(
    Vector2 screen, Vector2 bubble, IReadOnlyList<(RectF Area, float Weight)> needed, float bottomBar, bool isSkipButtonRight)
{
    public const float PortraitRadius = 84;

    /// <summary>How far the board with the name sticks out above the speech bubble.</summary>
    const float NameBoard = 30;

    public enum Place
    {
        // A large character in a lower corner
        LargeRight,
        LargeLeft,

        // A small portrait in any corner
        TopRight,
        TopLeft,
        BottomRight,
        BottomLeft,
    }

    /// <summary>Where character and speech bubble are at one of the places.</summary>
    /// <param name="Person">The centre of the portrait, or the middle of the lower edge of the large character.</param>
    /// <param name="Text">The area of the speech bubble.</param>
    /// <param name="Hidden">The needed area that they hide, multiplied by its importance.</param>
    public readonly record struct Layout(Place Place, Vector2 Person, RectF Text, float Hidden);

    public static bool IsLeft(Place place) => place is Place.LargeLeft or Place.TopLeft or Place.BottomLeft;

    public static bool IsLarge(Place place) => place is Place.LargeLeft or Place.LargeRight;

    /// <summary>Returns the place at which the fewest needed areas are hidden.</summary>
    /// <param name="prefersLeft">Whether the left side is better if both sides hide the same.</param>
    /// <param name="current">The current place, which is kept if others are hardly better, or null.</param>
    public Layout FindBest(bool prefersLeft, Place? current)
    {
        // What counts like hidden area: a portrait, which should only replace a large character that hides too much; a change of the place, so that the
        // character stays where possible; and each step down the list, so that its order decides between almost equal places.
        const float ForPortrait = 6000, ForChange = 100, ForRank = 200;
        Place[] places = prefersLeft
            ? [Place.LargeLeft, Place.LargeRight, Place.TopLeft, Place.TopRight, Place.BottomLeft, Place.BottomRight]
            : [Place.LargeRight, Place.LargeLeft, Place.TopRight, Place.TopLeft, Place.BottomRight, Place.BottomLeft];
        return places.Select(place => IsLarge(place) ? ArrangeLarge(place) : ArrangePortrait(place)).MinBy(layout =>
        {
            float cost = IsLarge(layout.Place) ? layout.Hidden : layout.Hidden + ForPortrait;
            return layout.Place == current ? cost : cost + ForChange + ForRank * Array.IndexOf(places, layout.Place);
        });
    }

    /// <summary>Puts a large character into a lower corner, and the speech bubble beside the mouth.</summary>
    Layout ArrangeLarge(Place place)
    {
        // The visible size of the character, and the position of the middle of the lower edge, which is below the screen.
        const float Width = 650, Height = 830, Middle = 322, Foot = -236;
        // The usual position of the bubble.
        const float TextSide = 626, TextBottom = 236;
        // In narrow windows, the character is partly beyond the side of the screen, too, to save space.
        float outside = screen.X < 1640 ? 165 : 0;
        var person = FromSide(place, Middle - outside, Foot, default).Min;
        var text = MakeRoom(FromSide(place, TextSide - outside, TextBottom, bubble));
        return new(place, person, text, GetHiddenByText(text) + GetHidden(FromSide(place, 0, 0, new(Width - outside, Height))));
    }

    /// <summary>Moves the speech bubble directly above or below one of the needed areas if it hides less there.</summary>
    RectF MakeRoom(RectF usual)
    {
        // Beyond these limits, the bubble's tail wouldn't point at the mouth of the large character.
        const float LowestBottom = 110, HighestBottom = 400;
        var best = usual;
        float least = GetHiddenByText(usual);
        foreach (var (area, _) in needed)
            foreach (float bottom in (ReadOnlySpan<float>)[area.Top, area.Y - usual.Height - NameBoard])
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

    /// <summary>Puts a small portrait into a corner, and the speech bubble beside it, in line with the portrait's outer edge.</summary>
    Layout ArrangePortrait(Place place)
    {
        const float Size = 2 * PortraitRadius, Margin = 36, Gap = 44;
        var person = FromSide(place, Margin, GetBottom(Size), new(Size));
        var text = FromSide(place, Margin + Size + Gap, GetBottom(bubble.Y), bubble);
        return new(place, person.Center, text, GetHiddenByText(text) + GetHidden(person));

        float GetBottom(float height)
        {
            // The space at the top for the counters alone, and for the counters with the skip button below them.
            const float Top = 138, TopBelowSkip = 256;
            if (place is Place.BottomRight or Place.BottomLeft)
                return Margin + bottomBar;
            return screen.Y - (place == Place.TopRight && isSkipButtonRight ? TopBelowSkip : Top) - height;
        }
    }

    /// <summary>Returns an area at a distance from the left or right side of the screen, whichever the place is at.</summary>
    RectF FromSide(Place place, float distance, float bottom, Vector2 size) =>
        new(IsLeft(place) ? distance : screen.X - distance - size.X, bottom, size.X, size.Y);

    float GetHiddenByText(RectF text) => GetHidden(text with { Height = text.Height + NameBoard });

    float GetHidden(RectF area) => needed.Sum(other => other.Weight * other.Area.GetOverlap(area));
}

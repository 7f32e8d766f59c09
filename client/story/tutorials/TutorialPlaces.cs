namespace Corvane.Story;

/// <summary>Finds the place for a tutorial's character and speech bubble where they hide the least of what the player needs.</summary>
/// <remarks>All sizes and positions are in UI units. Positions are measured from the bottom left corner of the screen.</remarks>
/// <param name="screen">The size of the screen.</param>
/// <param name="bubble">The size of the speech bubble.</param>
/// <param name="needed">The areas that should stay visible, and how important each of them is.</param>
/// <param name="bottomBar">The height of the letterbox bar at the bottom. 0 if there is none.</param>
/// <param name="isSkipButtonRight">Whether the skip button is at the right, below the counters. At the left, it is where the counters would be.</param>
sealed class TutorialPlaces(
    Vector2 screen, Vector2 bubble, IReadOnlyList<(RectF Area, float Weight)> needed, float bottomBar, bool isSkipButtonRight)
{
    public const float PortraitRadius = 84;

    /// <summary>How far the board with the name sticks out above the speech bubble.</summary>
    const float NameBoard = 30;

    /// <summary>How the character appears, from best to worst: as a large figure in a lower corner, or as a small portrait in any corner.</summary>
    public enum Look { Figure, TopPortrait, BottomPortrait }

    public readonly record struct Place(Look Look, bool IsLeft);

    /// <summary>Where character and speech bubble are at one of the places.</summary>
    /// <param name="Person">The centre of the portrait, or the middle of the lower edge of the figure's picture.</param>
    /// <param name="Text">The area of the speech bubble.</param>
    /// <param name="Hidden">The needed area that they hide, multiplied by its importance.</param>
    public readonly record struct Layout(Place Place, Vector2 Person, RectF Text, float Hidden);

    /// <summary>Returns the place at which the fewest needed areas are hidden.</summary>
    /// <param name="prefersLeft">Whether the left side is better if both sides hide the same.</param>
    /// <param name="current">The current place, which is kept if others are hardly better, or null.</param>
    public Layout FindBest(bool prefersLeft, Place? current)
    {
        Place[] places = [.. Enum.GetValues<Look>().SelectMany(look => (Place[])[new(look, prefersLeft), new(look, !prefersLeft)])];
        return places.Select(place => place.Look == Look.Figure ? ArrangeFigure(place) : ArrangePortrait(place)).MinBy(GetCost);

        float GetCost(Layout layout)
        {
            float cost = layout.Hidden;
            // These numbers count like hidden area. A portrait only replaces a figure that hides much.
            if (layout.Place.Look != Look.Figure)
                cost += 6000;
            // If places hide almost the same, the current one wins, and then the first in the list.
            return layout.Place == current ? cost : cost + 100 + 200 * Array.IndexOf(places, layout.Place);
        }
    }

    /// <summary>Puts a large figure into a lower corner, and the speech bubble beside the mouth.</summary>
    Layout ArrangeFigure(Place place)
    {
        // In narrow windows, a part of the figure is beyond the side of the screen, to save space.
        float outside = screen.X < 1640 ? 165 : 0;
        // These numbers fit the picture in SpeakerPicture. Its lower end is always below the screen.
        var foot = FromSide(place, 322 - outside, -236, default).Min;
        var visiblePart = FromSide(place, 0, 0, new(650 - outside, 830));
        var text = MakeRoom(FromSide(place, 626 - outside, 236, bubble));
        return new(place, foot, text, GetHiddenByText(text) + GetHidden(visiblePart));
    }

    /// <summary>Moves the speech bubble directly above or below one of the needed areas if it hides less there.</summary>
    RectF MakeRoom(RectF usual) => needed
        .SelectMany(other => (float[])[other.Area.Top, other.Area.Y - usual.Height - NameBoard])
        // Beyond these limits, the bubble's tail wouldn't point at the mouth of the figure.
        .Where(bottom => bottom is > 110 and < 400)
        .Select(bottom => usual with { Y = bottom })
        .Prepend(usual)
        .MinBy(GetHiddenByText);

    /// <summary>Puts a small portrait into a corner, and the speech bubble beside it, in line with the portrait's outer edge.</summary>
    Layout ArrangePortrait(Place place)
    {
        const float Size = 2 * PortraitRadius, Margin = 36, Gap = 44;
        var portrait = FromSide(place, Margin, GetBottom(Size), new(Size));
        var text = FromSide(place, Margin + Size + Gap, GetBottom(bubble.Y), bubble);
        return new(place, portrait.Center, text, GetHiddenByText(text) + GetHidden(portrait));

        float GetBottom(float height)
        {
            // The space for the counters, and at the right also for the skip button below them.
            float top = isSkipButtonRight && !place.IsLeft ? 256 : 138;
            return place.Look == Look.BottomPortrait ? Margin + bottomBar : screen.Y - top - height;
        }
    }

    /// <summary>Returns an area at a distance from the left or right side of the screen, whichever the place is at.</summary>
    RectF FromSide(Place place, float distance, float bottom, Vector2 size) =>
        new(place.IsLeft ? distance : screen.X - distance - size.X, bottom, size.X, size.Y);

    float GetHiddenByText(RectF text) => GetHidden(text with { Height = text.Height + NameBoard });

    float GetHidden(RectF area) => needed.Sum(other => other.Weight * other.Area.GetOverlap(area));
}

namespace Corvane.Gui;

/// <summary>Shows one page, and parts of its neighbours behind it. Pages that implement <see cref="ISwipeView"/> determine their own positions.</summary>
public sealed class SwipeList : CustomList
{
    readonly DotScrollbar? _scrollbar;
    SceneObject _previous, _open, _next;

    /// <summary>Creates the list. It is twice as long as a page, so that the neighbouring pages are partly visible.</summary>
    /// <param name="element">Creates a page. Called three times.</param>
    /// <param name="scrollbar">Shows which page is open, and opens others. Null if there are no dots.</param>
    /// <param name="isVertical">Whether pages move up and down instead of sideways.</param>
    public SwipeList(Func<SceneObject> element, DotScrollbar? scrollbar = null, bool isVertical = false) : base(isVertical)
    {
        With = [new TouchArea()];
        _previous = Object.AddChild(element());
        _next = Object.AddChild(element());
        // The last child is drawn in front of the others.
        _open = Object.AddChild(element());
        var size = _open.Rect.Size;
        Rect.Size = isVertical ? size with { Y = 2 * size.Y } : size with { X = 2 * size.X };
        _scrollbar = scrollbar;
        scrollbar?.changed += SmoothScrollTo;
    }

    /// <summary>An object that is visible while the list is empty.</summary>
    public SceneObject? noElements { get; init; }

    /// <summary>The open page, or null if it doesn't implement <see cref="ISwipeView"/>.</summary>
    public ISwipeView? current => _open.Get<ISwipeView>();

    protected override int mainElementCount => 1;

    /// <summary>Returns the position of a page. Neighbouring pages first move apart and then change places, so that neither cuts through the other.</summary>
    /// <remarks>With bounce .25 and edge .1, the previous page waits at .25. When it opens, it first moves out to .1 and only then to the centre, .5.</remarks>
    /// <param name="progress">The distance from the centre, in half pages: -2 for the previous page, 0 for the open one, 2 for the next one.</param>
    /// <param name="bounce">The position of the previous page while the list doesn't move. The next page is then at 1 - bounce.</param>
    /// <param name="edge">The outermost position that the previous page reaches while the list moves. The next page reaches 1 - edge.</param>
    /// <returns>0 at the left or upper edge of the list, 1 at the opposite edge.</returns>
    public static float BouncyPosition(float progress, float bounce, float edge) => progress switch
    {
        < -2 => Move(edge, bounce, progress + 3),
        < -1 => Move(bounce, edge, progress + 2),
        < 1 => Move(edge, 1 - edge, (progress + 1) / 2),
        < 2 => Move(1 - edge, 1 - bounce, progress - 1),
        _ => Move(1 - bounce, 1 - edge, progress - 2),
    };

    /// <summary>Returns the position of the open page if it doesn't implement <see cref="ISwipeView"/>.</summary>
    /// <inheritdoc cref="BouncyPosition"/>
    public static float DefaultPosition(float progress) => MathUtils.SmoothStep(.4f * progress + .5f);

    protected override void ShowItems()
    {
        _scrollbar?.SetParameters(count, index);
        setDataDelegate(_previous, index - 1);
        setDataDelegate(_open, index);
        setDataDelegate(_next, index + 1);
        noElements?.Active = count == 0;
    }

    protected override void Rotate(int direction)
    {
        // The page that has left the view becomes the new neighbour at the other end.
        (_previous, _open, _next) = direction > 0 ? (_open, _next, _previous) : (_next, _previous, _open);
        setDataDelegate(direction > 0 ? _next : _previous, index + direction);
        _open.SiblingIndex = -1;
        _scrollbar?.SetParameters(count, index);
    }

    protected override void PlaceElements()
    {
        Place(_previous, -1);
        Place(_open, 0);
        Place(_next, 1);
    }

    /// <param name="offset">The index of the page relative to the open one: -1, 0 or 1.</param>
    void Place(SceneObject page, int offset)
    {
        float progress = 2 * (index - smoothIndex + offset);
        float position = page.Get<ISwipeView>()?.UpdateSwipeProperties(progress, index + offset, count)
            // Neighbours that don't implement ISwipeView stay at the ends of the list.
            ?? offset switch { -1 => 0, 0 => DefaultPosition(progress), _ => 1 };
        // A page is half as long as the list. Positions count from the top, but vertical anchors from the bottom.
        float start = position / 2, end = start + .5f;
        page.Rect.AnchorMin = IsVertical ? new(0, 1 - end) : new(start, 0);
        page.Rect.AnchorMax = IsVertical ? new(1, 1 - start) : new(end, 1);
        page.Rect.Margins = 0;
    }

    static float Move(float from, float to, float share) => float.Lerp(from, to, MathUtils.SmoothStep(share));
}

namespace Corvane.Gui;

/// <summary>Shows one page, and parts of its neighbours behind it. Pages that implement <see cref="ISwipeView"/> determine their own positions.</summary>
public sealed class SwipeList : CustomList
{
    /// <summary>The previous, the open and the next page, in this order.</summary>
    readonly SceneObject[] _elements = new SceneObject[3];

    readonly DotScrollbar? _scrollbar;
    readonly bool _isVertical;

    /// <summary>Creates the list. It has twice the size of a page, so that the neighbouring pages are partly visible.</summary>
    /// <param name="scrollbar">Shows which page is open, and opens others. Null if there are no dots.</param>
    /// <param name="isVertical">Whether pages move up and down instead of sideways.</param>
    public SwipeList(Func<SceneObject> element, DotScrollbar? scrollbar = null, bool isVertical = false) : base(isVertical)
    {
        _isVertical = isVertical;
        for (int i = 0; i < _elements.Length; i++)
            _elements[i] = Object.AddChild(element());
        var size = _elements[1].Rect.Size;
        Rect.Size = isVertical ? size with { Y = 2 * size.Y } : size with { X = 2 * size.X };
        With = [new TouchArea()];
        _elements[1].SiblingIndex = -1;
        _scrollbar = scrollbar;
        scrollbar?.changed += SmoothScrollTo;
    }

    /// <summary>An object that is visible while the list is empty.</summary>
    public SceneObject? noElements { get; init; }

    /// <summary>The open page, or null if it doesn't implement <see cref="ISwipeView"/>.</summary>
    public ISwipeView? current => _elements[1].Get<ISwipeView>();

    protected override int mainElementCount => 1;

    protected override float length => _isVertical ? Rect.Height : Rect.Width;

    /// <summary>Returns the position of the open page if it doesn't implement <see cref="ISwipeView"/>.</summary>
    /// <param name="progress">The distance from the centre, as in <see cref="ISwipeView.UpdateSwipeProperties"/>.</param>
    /// <returns>0 at the left or upper edge of the list, 1 at the opposite edge.</returns>
    public static float DefaultPosition(float progress) => MathUtils.SmoothStep(.4f * progress + .5f);

    /// <summary>Returns the position of a page. Two neighbouring pages first move apart, then change places, so that neither cuts through the other.</summary>
    /// <param name="progress">The distance from the centre, as in <see cref="ISwipeView.UpdateSwipeProperties"/>.</param>
    /// <param name="bounce">The position of the previous page while the list doesn't move. The next page is then at 1 - bounce.</param>
    /// <param name="edge">The outermost position that the previous page reaches while the list moves. The next page reaches 1 - edge.</param>
    /// <returns>0 at the left or upper edge of the list, 1 at the opposite edge.</returns>
    public static float BouncyPosition(float progress, float bounce, float edge) => progress switch
    {
        <= -2 => Between(edge, bounce, progress + 3),
        < -1 => Between(bounce, edge, progress + 2),
        <= 1 => Between(edge, 1 - edge, .5f * progress + .5f),
        < 2 => Between(1 - edge, 1 - bounce, progress - 1),
        _ => Between(1 - bounce, 1 - edge, progress - 2),
    };

    public override void SetIndex(int itemIndex)
    {
        _scrollbar?.SetParameters(count, Math.Clamp(itemIndex, 0, Math.Max(0, count - 1)));
        for (int i = 0; i < _elements.Length; i++)
            setDataDelegate(_elements[i], itemIndex + i - 1);
        noElements?.Active = count == 0;
        base.SetIndex(itemIndex);
    }

    protected override void Rotate(int direction)
    {
        var (before, open, after) = (_elements[0], _elements[1], _elements[2]);
        (_elements[0], _elements[1], _elements[2]) = direction > 0 ? (open, after, before) : (after, before, open);
        setDataDelegate(_elements[1 + direction], index + direction);
        _elements[1].SiblingIndex = -1;
        _scrollbar?.SetParameters(count, index);
    }

    protected override void PlaceElements()
    {
        float progress = -2 * (smoothIndex - index);
        for (int i = 0; i < _elements.Length; i++)
        {
            float own = progress + 2 * (i - 1);
            float position = _elements[i].Get<ISwipeView>()?.UpdateSwipeProperties(own, index + i - 1, count)
                ?? i switch { 0 => 0, 1 => DefaultPosition(own), _ => 1 };
            PlaceAt(_elements[i].Rect, position / 2);
        }
    }

    static float Between(float from, float to, float progress) => float.Lerp(from, to, MathUtils.SmoothStep(progress));

    /// <summary>Places a page inside the rectangle of the list, which is twice as long as the page.</summary>
    /// <param name="start">The distance of the page from the left or upper edge of the list, as a fraction of the list's length.</param>
    void PlaceAt(UIRect page, float start)
    {
        page.AnchorMin = _isVertical ? new(0, .5f - start) : new(start, 0);
        page.AnchorMax = page.AnchorMin + (_isVertical ? new Vector2(1, .5f) : new(.5f, 1));
        page.Margins = 0;
    }
}

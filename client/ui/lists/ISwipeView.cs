namespace Corvane.Gui;

/// <summary>A page of a <see cref="SwipeList"/> that changes its appearance while the list moves.</summary>
public interface ISwipeView
{
    /// <summary>Updates the appearance of the page. Called whenever the list has moved.</summary>
    /// <param name="progress">The distance from the centre, in half pages: 0 for the open page, -2 for the previous one, 2 for the next one.</param>
    /// <param name="index">The index of the page's item.</param>
    /// <param name="count">The number of items in the list.</param>
    /// <returns>The position of the page: 0 at the start of the list, 1 at its end. See <see cref="SwipeList.BouncyPosition"/>.</returns>
    float UpdateSwipeProperties(float progress, int index, int count);
}

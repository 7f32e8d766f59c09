namespace Corvane.Gui;

/// <summary>A page of a <see cref="SwipeList"/> that changes its appearance while the list moves.</summary>
public interface ISwipeView
{
    /// <summary>Updates the appearance of the page and returns its new position. Called whenever the list has moved.</summary>
    /// <param name="progress">The distance from the centre, in half pages: 0 for the open page, -2 for the previous one, 2 for the next one.</param>
    /// <returns>0 at the list's left or upper edge, 1 at the opposite edge. <see cref="SwipeList.BouncyPosition"/> calculates suitable positions.</returns>
    float UpdateSwipeProperties(float progress, int index, int count);
}

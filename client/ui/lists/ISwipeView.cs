namespace Corvane.Gui;

/// <summary>A page of a <see cref="SwipeList"/> that changes its look on the way.</summary>
public interface ISwipeView
{
    /// <param name="progress">How far it is from its place: 0 when it is open, -2 and 2 for those beside it.</param>
    /// <param name="index">The place of its item.</param>
    /// <param name="count">How many items there are.</param>
    /// <returns>Where it stands: 0 at the start of the list, 1 at its end. See <see cref="SwipeList.BouncyPosition"/>.</returns>
    float UpdateSwipeProperties(float progress, int index, int count);
}

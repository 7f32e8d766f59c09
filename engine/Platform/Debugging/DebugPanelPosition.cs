namespace Engine;

/// <summary>The position of a panel that has no title bar and can't be moved.</summary>
/// <param name="Area">The area, from the top left of the screen, in the same units as the screen size that <c>getPosition</c> receives.</param>
/// <param name="IsBar">Whether the panel has no background and no padding, so that a single control fills it.</param>
public readonly record struct DebugPanelPosition(RectF Area, bool IsBar = false);

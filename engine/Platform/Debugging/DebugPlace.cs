namespace Engine;

/// <summary>Where a panel without title and frame stays.</summary>
/// <param name="Area">In the units of the panels, counted from the top left of the screen.</param>
/// <param name="IsBar">It has neither ground nor margins: one control fills it.</param>
public readonly record struct DebugPlace(RectF Area, bool IsBar = false);

namespace Corvane.Gui.Shell;

/// <summary>The appearance and behaviour of the icons that <see cref="DropSystem"/> shows.</summary>
public sealed record DropViewOptions
{
    /// <summary>Whether the number has a minus sign, because the player has spent the items.</summary>
    public bool InverseCount { get; init; }

    /// <summary>Whether the icon keeps its size when the camera zooms in or out.</summary>
    public bool FixedScale { get; init; }

    /// <summary>Whether a click sends the icon to its counter immediately. What is behind the icon receives the click, too.</summary>
    public bool Clickable { get; init; } = true;

    /// <summary>Whether the number is shown even if it is 1.</summary>
    public bool ShowCounterLessOne { get; init; } = true;
}

namespace Corvane.Gui.Shell;

/// <summary>How the icons of a flight look.</summary>
public sealed record DropViewOptions
{
    /// <summary>Written with a minus: the player has spent it.</summary>
    public bool InverseCount { get; init; }

    /// <summary>Keeps its size when the camera comes near.</summary>
    public bool FixedScale { get; init; }

    /// <summary>A tap sends it off at once, and also counts for what lies below.</summary>
    public bool Clickable { get; init; } = true;

    /// <summary>Says "1", too.</summary>
    public bool ShowCounterLessOne { get; init; } = true;
}

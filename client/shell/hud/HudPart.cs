namespace Corvane.Gui.Shell;

/// <summary>Where a part of the main screen lies.</summary>
public enum HudArea
{
    /// <summary>At the top right, before the settings: what the player pays with, and who they are.</summary>
    Purse,

    /// <summary>At the top, beside the level: what the player has a lot of.</summary>
    Stores,

    /// <summary>Below the counters at the left: what tells of the player's tasks.</summary>
    Quests,

    /// <summary>Below the counters at the right: what is on only for a while.</summary>
    Events,

    /// <summary>At the bottom left, from the bottom up: ways to places.</summary>
    Places,

    /// <summary>At the bottom right: what changes the farm.</summary>
    Tools,

    /// <summary>Over all of an expedition's map, and only there.</summary>
    Expedition,

    /// <summary>Over all others, wherever it wants.</summary>
    Top,
}

/// <summary>A button, or something else that is always on the main screen. If it is an <see cref="IDropTargetProvider"/>, rewards may fly to it.</summary>
/// <param name="Area">Where it lies.</param>
/// <param name="Order">The lowest comes first in its area, and gets a reward that several want.</param>
/// <param name="Create">Makes it for one run of the game.</param>
public sealed record HudPart(HudArea Area, int Order, Func<UIComponent> Create) : IOrderedPart
{
    /// <summary>The state that it does the work of, as an <see cref="ObjectStateController"/>. At other times it isn't there.</summary>
    public MainScreen.StateType State { get; init; }
}

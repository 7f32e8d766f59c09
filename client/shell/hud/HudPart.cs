namespace Corvane.Gui.Shell;

public enum HudArea
{
    /// <summary>The area at the top right, with coins, diamonds, the player's portrait and the settings button.</summary>
    Purse,

    /// <summary>The area at the top, beside the level, with the counters of the population and the barn.</summary>
    Stores,

    /// <summary>The area below the counters at the left, with the quests.</summary>
    Quests,

    /// <summary>The area below the counters at the right, with events and offers.</summary>
    Events,

    /// <summary>The area at the bottom left, with buttons that move the camera to places in the town. The first one is at the bottom.</summary>
    Places,

    /// <summary>The area at the bottom right, with buttons that change the farm, such as the shop.</summary>
    Tools,

    /// <summary>The whole screen, but only on the map of an expedition.</summary>
    Expedition,

    /// <summary>The whole screen, in front of all other areas. The part chooses its own position.</summary>
    Top,
}

/// <summary>Registers a button or another permanent part of the main screen. Rewards can fly to an <see cref="IDropTargetProvider"/>.</summary>
/// <param name="Order">The position in the area, unique in the whole HUD. Rewards fly to the first <see cref="IDropTargetProvider"/> that accepts them.</param>
/// <param name="Create">Creates the part. Called once per run of the game.</param>
public sealed record HudPart(HudArea Area, int Order, Func<UIComponent> Create) : IOrderedPart
{
    /// <summary>The state of the main screen that shows the part. Only for parts that derive from <see cref="ObjectStateController"/>, such as tools.</summary>
    public MainScreen.StateType State { get; init; }
}

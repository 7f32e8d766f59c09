
namespace Corvane.Gui.Spending;

/// <summary>Something that the player can have once.</summary>
public sealed record BuySomethingData
{
    public required Lkey header { get; init; }

    public ItemStack[] cost { get; init; } = [];

    /// <summary>What has to be reached first. None: it can be bought.</summary>
    public Requirement? requirements { get; init; }

    /// <summary>From the purchase until it is ready.</summary>
    public Duration duration { get; init; }

    public LocationType? location { get; init; }

    public required Lkey buyButtonText { get; init; }

    /// <summary>Where it lies, and how much of the land is shown around it, in units of the world. Null shows nothing.</summary>
    public (Vector3 Center, float Height)? place { get; init; }
}

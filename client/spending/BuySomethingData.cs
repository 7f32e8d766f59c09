
namespace Corvane.Gui.Spending;

/// <summary>Describes something that the player can buy only once, such as a piece of land.</summary>
public sealed record BuySomethingData
{
    public required Lkey header { get; init; }

    public ItemStack[] cost { get; init; } = [];

    /// <summary>What the player must reach before the purchase, such as a level. Null if nothing is missing.</summary>
    public Requirement? requirements { get; init; }

    /// <summary>How long the player must wait after paying, for example until the land is cleared. Zero if there is no waiting time.</summary>
    public Duration duration { get; init; }

    public LocationType? location { get; init; }

    public required Lkey buyButtonText { get; init; }

    /// <summary>The area that the preview shows: its centre, and its height in world units. Null if <see cref="picture"/> creates the preview.</summary>
    public (Vector3 Center, float Height)? place { get; init; }

    /// <summary>Creates the preview of something that isn't in the world. Null if the preview shows a <see cref="place"/>.</summary>
    public Func<UIComponent>? picture { get; init; }
}

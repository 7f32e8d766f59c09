
namespace Corvane.Gui.Spending;

/// <summary>A screen that lists the items that the player needs. On some of these screens, each item can be bought separately.</summary>
public interface INeedResourceScreen
{
    /// <summary>Where the player was when the items turned out to be missing, for analytics.</summary>
    LocationType? Location { get; }
}

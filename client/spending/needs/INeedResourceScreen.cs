
namespace Corvane.Gui.Spending;

/// <summary>A screen that lists missing items. The player can buy them one by one.</summary>
public interface INeedResourceScreen
{
    /// <summary>Where the player was when the items turned out to be missing, for analytics.</summary>
    LocationType? Location { get; }
}

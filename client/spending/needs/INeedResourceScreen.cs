
namespace Corvane.Gui.Spending;

/// <summary>A screen whose rows can be bought one by one.</summary>
public interface INeedResourceScreen
{
    /// <summary>Where the player was when something turned out to be missing.</summary>
    LocationType? Location { get; }
}

namespace Corvane.Gui.Games;

/// <summary>Shows a level of the tile puzzle. What lies in it finds the level there.</summary>
public interface IBlastLevelProvider
{
    BlastLevel? Level { get; }
}

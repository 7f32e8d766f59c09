namespace Corvane.Gui.Games;

/// <summary>A component that provides a puzzle level to all its descendants.</summary>
public interface IBlastLevelProvider
{
    BlastLevel? Level { get; }
}

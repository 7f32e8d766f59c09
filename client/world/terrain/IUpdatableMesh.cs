namespace Corvane.World;

/// <summary>Shapes of the land that are made when a scene is loaded.</summary>
public interface IUpdatableMesh
{
    /// <summary>Makes them anew.</summary>
    void Refresh();
}

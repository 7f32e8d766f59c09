namespace Corvane.World;

/// <summary>A part of the terrain that is generated when its scene is loaded.</summary>
public interface IUpdatableMesh
{
    /// <summary>Generates the meshes, and replaces existing ones.</summary>
    void Refresh();
}

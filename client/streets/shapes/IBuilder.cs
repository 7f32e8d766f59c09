namespace Corvane.Streets;

/// <summary>A component that builds its own mesh whenever the streets are rebuilt.</summary>
public interface IBuilder
{
    /// <param name="forceRebuild">Whether to build the mesh even if nothing has changed.</param>
    void Rebuild(bool forceRebuild);
}

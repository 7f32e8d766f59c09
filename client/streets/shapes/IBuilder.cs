namespace Corvane.Streets;

/// <summary>Builds its own mesh, and is told by the streets when to do so.</summary>
public interface IBuilder
{
    /// <param name="forceRebuild">Also when nothing has changed.</param>
    void Rebuild(bool forceRebuild);
}

namespace Corvane.Streets;

/// <summary>A component that builds its own mesh. If it is inside a <see cref="CityBuilder"/>, it is rebuilt together with the streets.</summary>
public interface IBuilder
{
    /// <param name="forceRebuild">Whether to build the mesh again. If false, <see cref="AreaBuilder"/> does nothing, even if its area has changed.</param>
    void Rebuild(bool forceRebuild);
}

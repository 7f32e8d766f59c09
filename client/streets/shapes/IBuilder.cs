namespace Corvane.Streets;

/// <summary>A component that builds its own mesh. If it is inside a <see cref="CityBuilder"/>, it is rebuilt together with the streets.</summary>
public interface IBuilder
{
    /// <param name="forceRebuild">Whether to build the mesh even if nothing has changed. <see cref="AreaBuilder"/> doesn't detect changes, so it does nothing if this is false.</param>
    void Rebuild(bool forceRebuild);
}

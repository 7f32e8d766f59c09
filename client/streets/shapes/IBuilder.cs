namespace Corvane.Streets;

/// <summary>A component that builds its own mesh. If it is inside a <see cref="CityBuilder"/>, it is rebuilt together with the streets.</summary>
public interface IBuilder
{
    /// <param name="forceRebuild">Whether to build the mesh even without changes. <see cref="AreaBuilder"/> needs this, because it detects no changes.</param>
    void Rebuild(bool forceRebuild);
}

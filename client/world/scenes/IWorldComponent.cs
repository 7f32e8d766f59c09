namespace Corvane.World;

/// <summary>A component that is loaded together with a scene of the world.</summary>
public interface IWorldComponent
{
    /// <summary>The type by which the component is found.</summary>
    Type Type { get; }

    Task LoadScene(GameScene scene);

    /// <summary>Called when all components of the scene have loaded. For a <see cref="WorldGlobalComponent"/>, also once before there is a scene.</summary>
    void WorldLoaded();
}

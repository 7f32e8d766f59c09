namespace Corvane.World;

/// <summary>Something that is loaded with every scene of the world.</summary>
public interface IWorldComponent
{
    /// <summary>What it is found by.</summary>
    Type Type { get; }

    Task LoadScene(GameScene scene);

    /// <summary>All others have loaded, too.</summary>
    void WorldLoaded();
}

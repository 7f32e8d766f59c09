namespace Corvane;

/// <summary>The assets of an event that are downloaded when the game starts, but only if <see cref="Enabled"/> is true.</summary>
public interface IEventLoadingPack : IFolderLoadingPack
{
    bool Enabled { get; }
}

namespace Corvane;

/// <summary>The assets of an event. They are only loaded while <see cref="Enabled"/> is true.</summary>
public interface IEventLoadingPack : IFolderLoadingPack
{
    bool Enabled { get; }
}

namespace Corvane;

/// <summary>Assets of an event, which are loaded only while there is a use for them.</summary>
public interface IEventLoadingPack : IFolderLoadingPack
{
    bool Enabled { get; }
}

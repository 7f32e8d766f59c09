namespace Corvane;

/// <summary>A module or runtime extender that hears about the saves of a server profile.</summary>
public interface IProfileSaveHandler
{
    /// <summary>The events of the request can still be read. Also runs after a failed save.</summary>
    Task OnAfterProfileSave(ServerProfile profile);

    Task OnFailedProfileSave();
}

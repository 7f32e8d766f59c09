namespace Corvane;

/// <summary>A module or runtime extender that is notified when a server profile is saved.</summary>
public interface IProfileSaveHandler
{
    /// <summary>
    /// Called after every save, even if it failed. <see cref="ServerProfile.Events"/> still contains the events of the
    /// request.
    /// </summary>
    Task OnAfterProfileSave(ServerProfile profile);

    Task OnFailedProfileSave();
}

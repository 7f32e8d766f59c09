namespace Corvane;

/// <summary>The scope of a request that changes a profile. <see cref="SaveAndDispose"/> ends it, saves the profile and creates the reply.</summary>
public sealed class ProfileUpdatingScope : ProfileScope
{
    readonly SharedMessage _command;

    public ProfileUpdatingScope(ServerProfile profile, SharedMessage command, int seed, Timestamp time)
        : base(profile, seed, time) => _command = command;

    /// <summary>Ends the scope, saves the profile and returns the reply. The thread has no current profile during the save.</summary>
    public Task<SharedLogicResult> SaveAndDispose()
    {
        if (IsDisposed)
            throw new InvalidOperationException("Unable to save profile after updating scope have finished");
        Dispose();
        var before = ThreadBinding.Enter(profile: null, context: null);
        try
        {
            return Save();
        }
        finally
        {
            before.Restore();
        }
    }

    async Task<SharedLogicResult> Save()
    {
        try
        {
            return BuildReply();
        }
        catch
        {
            await profile.FailedProfileSaveHandler();
            throw;
        }
        finally
        {
            try
            {
                await profile.AfterProfileSaveHandler();
            }
            finally
            {
                profile.ClearEvents();
            }
        }
    }

    /// <summary>
    /// Saves the changes and creates the reply. If the client predicted the request, the new state gets the id that the client has
    /// chosen for it.
    /// </summary>
    SharedLogicResult BuildReply()
    {
        string? preHash = profile.hash;
        string newHash = string.IsNullOrEmpty(_command.PostHash) ? UniqueId.NewHash() : _command.PostHash;
        var patch = profile.SaveChanged(newHash);
        return new(new()
        {
            Id = _command.Id,
            Data = response?.ToByteArray(),
            ProfileData = patch,
            GameSessionTime = profile.realTime.value,
            PreHash = preHash,
            PostHash = newHash,
        }, profile.NeedForceUpdate);
    }
}

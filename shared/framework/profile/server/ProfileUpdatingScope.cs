namespace Corvane;

/// <summary>Binds a profile to a request that changes it, and ends with the save that the reply tells about.</summary>
public sealed class ProfileUpdatingScope : ProfileScope
{
    readonly SharedMessage _command;

    public ProfileUpdatingScope(ServerProfile profile, SharedMessage command, int seed, Timestamp time)
        : base(profile, seed, time) => _command = command;

    /// <summary>Saves the profile. The scope is over then, so the handlers of the save run without a current profile.</summary>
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

    /// <summary>A client that predicted the request has already named the new state.</summary>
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

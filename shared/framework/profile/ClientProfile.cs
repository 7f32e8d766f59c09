namespace Corvane;

/// <summary>The client's copy of the profile, on which it predicts what the server will answer.</summary>
public sealed class ClientProfile : Profile
{
    /// <summary>The whole profile has arrived from the server.</summary>
    public bool initialized { get; private set; }

    public override string? id => source.Id;

    public override Timestamp time => GameTime.realtime;

    public override string? hash
    {
        get => source.Hash;
        set => source.Hash = value;
    }

    public override Module GetModule(Type? type, bool readOnly) => throw new NotImplementedException();

    /// <summary>Takes over the whole profile as the server sent it.</summary>
    public void LoadFromServer(ProfileData data, int requestId) => throw new NotImplementedException();

    /// <summary>Takes over the modules that a request changed on the server.</summary>
    public void ApplyClientPatch(ProfileData? patch, int requestId) => throw new NotImplementedException();

    /// <summary>Starts to record which modules a predicted request changes.</summary>
    public void BeginCaptureForClientChanges(int requestId) => throw new NotImplementedException();

    /// <summary>The modules that changed since the capture began.</summary>
    public ProfileData EndCaptureForClientChanges() => throw new NotImplementedException();

    /// <summary>Sets the game clock from a server time.</summary>
    public void SyncWithServerTime(Timestamp currentServerTime, bool force, bool frozen) => throw new NotImplementedException();

    /// <summary>Moves the game clock on; once a frame.</summary>
    /// <returns>Whether the time changed.</returns>
    public bool UpdateCurrentFrameTime() => throw new NotImplementedException();

    /// <summary>Names, once, the modules whose stored form the client could not reproduce.</summary>
    public List<string>? GetModulesThatNeedServerValidation() => throw new NotImplementedException();
}

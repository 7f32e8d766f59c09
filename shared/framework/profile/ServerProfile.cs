namespace Corvane;

/// <summary>The authoritative profile of one player on the server side.</summary>
public class ServerProfile : Profile
{
    public ServerProfile(ProfileData source) => this.source = source;

    public override string? id => source.Id;

    public override Timestamp time => GameTime.realtime;

    public override string? hash
    {
        get => source.Hash;
        set => source.Hash = value;
    }

    public override Module GetModule(Type? type, bool readOnly) => throw new NotImplementedException();

    /// <summary>Runs an action once the profile is stored.</summary>
    public void AddAfterProfileSaved(Func<Task> action) => throw new NotImplementedException();
}

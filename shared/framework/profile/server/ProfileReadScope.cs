namespace Corvane;

/// <summary>Binds a throw-away copy of a profile: whatever the command changes is dropped with the scope.</summary>
public sealed class ProfileReadScope(ServerProfile original, int seed, Timestamp time) : ProfileScope(original.Copy(), seed, time)
{
    /// <summary>The copy.</summary>
    public ServerProfile Profile => profile;
}

namespace Corvane;

/// <summary>Runs a command on a copy of a profile, so that all changes are discarded.</summary>
public sealed class ProfileReadScope(ServerProfile original, int seed, Timestamp time) : ProfileScope(original.Copy(), seed, time)
{
    /// <summary>The copy of the profile on which the command runs.</summary>
    public ServerProfile Profile => profile;
}

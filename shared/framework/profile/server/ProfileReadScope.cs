namespace Corvane;

/// <summary>Makes a copy of a profile the current one for the duration of a command, so that all changes are discarded.</summary>
public sealed class ProfileReadScope(ServerProfile original, int seed, Timestamp time) : ProfileScope(original.Copy(), seed, time)
{
    /// <summary>The copy of the profile on which the command runs.</summary>
    public ServerProfile Profile => profile;
}

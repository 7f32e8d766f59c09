/*
 * Reads a player's profile file again at each call and lets the game context build the read-only
 * view from it, or returns null if no profile could be read.
 */
namespace Corvane;

/// <summary>Gives access to other players' profiles on the local server.</summary>
public sealed class ProfileReadonlyRepositoryStub(IGameContext context, string profilesFolder) : IPlayerProfileReadonlyRepository
{
    public async Task<IPlayerReadonlyContext?> GetPlayerContext(
        string profileId, StringVersion? version, CancellationToken cancellation = default)
    {
        if (new ProfileFile(profilesFolder, profileId).Read() is not { } profile)
            return null;
        // The requested id replaces whatever id the file contains.
        profile.Id = profileId;
        return await context.GetPlayerContext(profile, configurations: null);
    }
}

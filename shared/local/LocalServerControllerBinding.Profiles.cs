using Corvane.Contracts;

namespace Corvane;

// The players' accounts and profiles on this device. The accounts store which device opens which profile. They don't change when a profile is deleted or moved,
// so these methods create a new profile with the same id. No client may be using the profile, because the server would save the old one again.
public static partial class LocalServerControllerBinding
{
    /// <summary>The accounts of the running game. The cast is safe, because the game gets its services from a <see cref="ServiceLocatorStub"/>.</summary>
    public static IdMapperStub Accounts => (IdMapperStub)SharedLogicCore.Instance!.ServiceLocator!.Resolve<IIdMapperService>();

    public static string GetProfilePath(string playerId) => new ProfileFile(ProfilesFolderPath, playerId).Path;

    /// <summary>Replaces the profiles of all players with new ones, except for the players with the given ids.</summary>
    public static void DeleteProfiles(params IReadOnlyCollection<string> except)
    {
        if (!Directory.Exists(ProfilesFolderPath))
            return;
        foreach (var file in ProfileFile.All(ProfilesFolderPath).ToList())
        {
            if (except.Contains(file.PlayerId))
                continue;
            file.Delete();
            ProfileFile.CreateNew(ProfilesFolderPath, file.PlayerId);
        }
    }

    /// <summary>Moves the files of an unreadable profile to another folder, and creates a new profile for the player.</summary>
    /// <returns>The folder with the old files.</returns>
    public static string SetProfileAside(string playerId)
    {
        string folder = Path.Combine(ProfilesFolderPath, "damaged");
        new ProfileFile(ProfilesFolderPath, playerId).MoveTo(folder);
        ProfileFile.CreateNew(ProfilesFolderPath, playerId);
        return folder;
    }
}

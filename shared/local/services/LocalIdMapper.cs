using Corvane.Contracts;

namespace Corvane;

/// <summary>
/// Which tokens open which profile, as kept in a file. The file is written before a change holds here, so that both tell
/// the same also when the disk is full.
/// </summary>
[SharedSerializable(SharedSerializableMode.CheckExtraFields)]
public sealed class LocalIdMapper
{
    public string filePath = "";

    /// <summary>In the order of their creation. Neither the list nor what is in it is ever changed in place.</summary>
    public List<Profile> profiles = [];

    /// <summary>An unreadable file fails: a new one would cut all players off from their profiles.</summary>
    public static LocalIdMapper OpenOrCreate(string folder)
    {
        Directory.CreateDirectory(folder);
        string path = Path.Combine(folder, "id.mapper");
        if (!File.Exists(path))
        {
            var created = new LocalIdMapper { filePath = path };
            created.Save([]);
            return created;
        }

        var mapper = Read(path);
        mapper.filePath = path; // The folder may have moved since.
        return mapper;
    }

    public Profile CreateProfile(string profileId, IEnumerable<Token> tokens)
    {
        if (profiles.Exists(profile => profile.profileId == profileId))
            throw new InvalidOperationException($"Profile {profileId} already created");
        var created = new Profile { profileId = profileId, innerId = CreateInnerId(profileId), tokens = [.. tokens] };
        Save([.. profiles, created]);
        return created;
    }

    public void SetTokens(Profile profile, List<Token> tokens) =>
        Save([.. profiles.Select(other => other == profile ? profile with { tokens = tokens } : other)]);

    /// <summary>The player's number. Two players may get the same; the older one is found by it.</summary>
    static long CreateInnerId(string profileId)
    {
        long innerId = 0;
        foreach (char letter in profileId)
            innerId = (innerId << 1) ^ letter;
        return innerId;
    }

    /// <summary>A disk can damage what was written well, and without it nobody finds their profile.</summary>
    static string CopyOf(string path) => path + ".copy";

    static LocalIdMapper Read(string path)
    {
        try
        {
            return Deserialize(path);
        }
        catch (Exception damage) when (damage is not UnauthorizedAccessException && File.Exists(CopyOf(path)))
        {
            Logger.Current.LogWarning($"The players' accounts can't be read, so their copy takes their place: {damage.Message}");
            return Deserialize(CopyOf(path));
        }
    }

    static LocalIdMapper Deserialize(string path) => Serialization.Deserialize<LocalIdMapper>(File.ReadAllBytes(path).ToByteBuffer())!;

    void Save(List<Profile> changed)
    {
        var mapper = new LocalIdMapper { filePath = filePath, profiles = changed };
        LocalFile.Write(filePath, stream => Serialization.SerializeToStream(stream, mapper));
        File.Copy(filePath, CopyOf(filePath), overwrite: true);
        profiles = changed;
    }

    [SharedSerializable(SharedSerializableMode.CheckExtraFields)]
    public sealed record Profile
    {
        public string profileId = "";
        public long innerId;
        public List<Token> tokens = [];
    }

    /// <summary>A device or a social account.</summary>
    [SharedSerializable(SharedSerializableMode.CheckExtraFields)]
    public sealed record Token
    {
        public string token = "";
        public AuthPlatform type;
    }
}

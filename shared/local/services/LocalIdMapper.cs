using Corvane.Contracts;
using MongoDB.Bson;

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

    /// <summary>What can't be read gives way to its copy, and without that to what the profiles tell of their players.</summary>
    public static LocalIdMapper OpenOrCreate(string folder)
    {
        Directory.CreateDirectory(folder);
        var mapper = new LocalIdMapper { filePath = Path.Combine(folder, "id.mapper") };
        if (TryRead(mapper.filePath) is { } known)
            mapper.profiles = known;
        else
            mapper.Save(TryRead(CopyOf(mapper.filePath)) ?? ReadPlayers(folder));
        return mapper;
    }

    public Profile CreateProfile(string profileId, IEnumerable<Token> tokens)
    {
        if (profiles.Exists(profile => profile.profileId == profileId))
            throw new InvalidOperationException($"Profile {profileId} already created");
        // First the profile: an account without one has lost it.
        ProfileFile.CreateNew(Path.GetDirectoryName(filePath)!, profileId);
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

    static string CopyOf(string path) => path + ".copy";

    /// <summary>Null when there is no such file, or when a disk has damaged it.</summary>
    static List<Profile>? TryRead(string path)
    {
        try
        {
            return File.Exists(path) ? Serialization.Deserialize<LocalIdMapper>(SealedFile.Read(path).content.ToByteBuffer())!.profiles : null;
        }
        // Nobody may read it just now, but it can be whole.
        catch (Exception damage) when (damage is not UnauthorizedAccessException)
        {
            Logger.Current.LogWarning($"The players' accounts can't be read: {damage.Message}");
            return null;
        }
    }

    /// <summary>A device opens the first profile that knows it: the one that was played last, and none that was given up for it.</summary>
    static List<Profile> ReadPlayers(string folder) => [.. ProfileFile.All(folder).OrderByDescending(file => file.LastSave).Select(ReadPlayer)];

    /// <summary>A profile knows the device that it was last played on. One that can't be read keeps its account: its player must hear of it.</summary>
    static Profile ReadPlayer(ProfileFile file)
    {
        string? device = null;
        try
        {
            if (file.Read()?[nameof(Modules.Status)] is { } status)
                device = (new RawBsonDocument(status).GetValue(nameof(Modules.Status.deviceId), BsonNull.Value) as BsonString)?.Value;
        }
        catch (ProfileLostException damage)
        {
            Logger.Current.LogWarning(damage.Message);
        }
        return new()
        {
            profileId = file.PlayerId,
            innerId = CreateInnerId(file.PlayerId),
            tokens = device == null ? [] : [new() { token = device, type = AuthPlatform.Device }],
        };
    }

    void Save(List<Profile> changed)
    {
        var mapper = new LocalIdMapper { filePath = filePath, profiles = changed };
        SealedFile.Write(filePath, stream => Serialization.SerializeToStream(stream, mapper));
        SealedFile.Force(filePath);
        LocalFile.Insist(() => File.Copy(filePath, CopyOf(filePath), overwrite: true));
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

using Corvane.Contracts;
using MongoDB.Bson;

namespace Corvane;

/// <summary>Stores in a file which tokens open which profile.</summary>
/// <remarks>Each change is written to the file before it takes effect, so that memory and file agree even if the disk is full.</remarks>
[SharedSerializable(SharedSerializableMode.CheckExtraFields)]
public sealed class LocalIdMapper
{
    public string filePath = "";

    /// <summary>All profiles with their tokens. Changes replace the list, and never modify it or its elements.</summary>
    public List<Profile> profiles = [];

    /// <summary>
    /// Reads the accounts file, or its backup copy if the file is missing or damaged. If the copy can't be read either, finds
    /// the accounts in the stored profiles.
    /// </summary>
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
        // Create the profile first, so that a crash in between can't leave an account without one.
        ProfileFile.CreateNew(Path.GetDirectoryName(filePath)!, profileId);
        var created = new Profile { profileId = profileId, innerId = CreateInnerId(profileId), tokens = [.. tokens] };
        Save([.. profiles, created]);
        return created;
    }

    public void SetTokens(Profile profile, List<Token> tokens) =>
        Save([.. profiles.Select(other => other == profile ? profile with { tokens = tokens } : other)]);

    /// <summary>Calculates the player's number from the profile's id. If two players have the same number, a search for it finds only one of them.</summary>
    static long CreateInnerId(string profileId)
    {
        long innerId = 0;
        foreach (char letter in profileId)
            innerId = (innerId << 1) ^ letter;
        return innerId;
    }

    static string CopyOf(string path) => path + ".copy";

    /// <summary>Reads the profiles of a file. Returns null if it is missing or damaged.</summary>
    static List<Profile>? TryRead(string path)
    {
        try
        {
            return File.Exists(path) ? Serialization.Deserialize<LocalIdMapper>(SealedFile.Read(path).content.ToByteBuffer())!.profiles : null;
        }
        // If the file is locked or access is denied, it may be undamaged, so the caller gets the exception.
        catch (Exception damage) when (damage is not UnauthorizedAccessException)
        {
            Logger.Current.LogWarning($"The accounts file can't be read: {damage.Message}");
            return null;
        }
    }

    /// <summary>Restores the content of the accounts file from the stored profiles.</summary>
    /// <remarks>The profile that was saved last comes first, because a device opens the first one that is linked to it.</remarks>
    static List<Profile> ReadPlayers(string folder) => [.. ProfileFile.All(folder).OrderByDescending(file => file.LastSave).Select(ReadPlayer)];

    /// <summary>Returns the account for a stored profile, linked to the device on which the profile was last played.</summary>
    /// <remarks>If the profile can't be read, its account is kept without a device, so that a login can still find the profile and report the damage.</remarks>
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
        SealedFile.Flush(filePath);
        SafeFile.WhenFree(() => File.Copy(filePath, CopyOf(filePath), overwrite: true));
        profiles = changed;
    }

    [SharedSerializable(SharedSerializableMode.CheckExtraFields)]
    public sealed record Profile
    {
        public string profileId = "";
        public long innerId;
        public List<Token> tokens = [];
    }

    /// <summary>A token with which a player can sign in. It belongs to a device or to an account.</summary>
    [SharedSerializable(SharedSerializableMode.CheckExtraFields)]
    public sealed record Token
    {
        public string token = "";
        public AuthPlatform type;
    }
}

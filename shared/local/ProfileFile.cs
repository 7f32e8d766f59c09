namespace Corvane;

/// <summary>A player's whole profile on disk.</summary>
public sealed class ProfileFile(string path)
{
    public const string Extension = ".profile";

    public ProfileFile(string folder, string? playerId) : this(LocalFile.GetPath(folder, playerId, Extension))
    {
    }

    public string Path => path;

    /// <summary>The one before the last. A disk can damage what was written well.</summary>
    string OlderPath => path + ".old";

    /// <summary>The stored profile; none for a player who has none yet. A damaged one gives way to the one before, and without that fails and stays as it is.</summary>
    public ProfileData? Read()
    {
        if (!File.Exists(path))
            return null;
        if (!File.Exists(OlderPath))
            return Read(path);
        try
        {
            if (Read(path) is { } profile)
                return profile;
        }
        catch (Exception damage) when (damage is not UnauthorizedAccessException)
        {
            Logger.Current.LogWarning($"The profile can't be read, so the one before takes its place: {damage.Message}");
        }
        return Read(OlderPath);
    }

    /// <summary>Whatever happens meanwhile, the old profile or the new one remains whole.</summary>
    public void Write(ProfileData profile) => LocalFile.Write(path, stream => Helpers.SerializeProfileData(profile, stream), keepTo: OlderPath);

    public void Delete()
    {
        File.Delete(path);
        File.Delete(OlderPath);
    }

    static ProfileData? Read(string path)
    {
        using var stream = File.OpenRead(path);
        return stream.Length == 0 ? null : Helpers.DeserializeProfileData(stream);
    }
}

namespace Corvane;

/// <summary>A player's whole profile on disk.</summary>
public sealed class ProfileFile(string path)
{
    public const string Extension = ".profile";

    public ProfileFile(string folder, string? playerId) : this(LocalFile.GetPath(folder, playerId, Extension))
    {
    }

    public string Path => path;

    /// <summary>The stored profile; none for a player who has none yet. A damaged file fails and stays as it is.</summary>
    public ProfileData? Read()
    {
        if (!File.Exists(path))
            return null;
        using var stream = File.OpenRead(path);
        return stream.Length == 0 ? null : Helpers.DeserializeProfileData(stream);
    }

    /// <summary>Whatever happens meanwhile, the old profile or the new one remains whole.</summary>
    public void Write(ProfileData profile) => LocalFile.Write(path, stream => Helpers.SerializeProfileData(profile, stream));
}

namespace Corvane;

/// <summary>A player's whole profile on disk.</summary>
public sealed class ProfileFile(string path)
{
    /// <summary>The stored profile; none for a player who has none yet. A damaged file fails and stays as it is.</summary>
    public ProfileData? Read()
    {
        if (!File.Exists(path))
            return null;
        using var stream = File.OpenRead(path);
        return stream.Length == 0 ? null : Helpers.DeserializeProfileData(stream);
    }

    /// <summary>
    /// Writes beside the old file and puts the new one in its place only when it is whole and on the disk: whatever
    /// happens meanwhile, one of the two remains.
    /// </summary>
    public void Write(ProfileData profile)
    {
        string draft = path + ".new";
        using (var stream = File.Create(draft))
        {
            Helpers.SerializeProfileData(profile, stream);
            stream.Flush(flushToDisk: true);
        }
        File.Move(draft, path, overwrite: true);
    }
}

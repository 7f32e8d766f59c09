using System.Diagnostics;

namespace Corvane;

/// <summary>The file with a player's whole profile, and a backup copy in the same folder.</summary>
/// <remarks>
/// A disk can damage files, and a power cut can destroy files that weren't flushed to the disk. The copy is
/// therefore always a profile that was flushed completely, and only another such profile replaces it.
/// </remarks>
public sealed class ProfileFile(string path)
{
    public const string Extension = ".profile";
    const string CopyExtension = ".old", DamagedExtension = ".damaged";

    /// <summary>The maximum time until a save is flushed to the disk. A power cut can cost the progress of this time.</summary>
    /// <remarks>Not every save is flushed, because flushing takes longer than the rest of the save.</remarks>
    public static readonly TimeSpan FlushInterval = TimeSpan.FromSeconds(1);

    /// <summary>Measures how long saves have been waiting to be flushed.</summary>
    readonly Stopwatch _waiting = new();

    /// <summary>Whether the last save was flushed to the disk. Only then may the next save keep this version as the backup copy.</summary>
    bool _isFlushed;

    public ProfileFile(string folder, string? playerId) : this(LocalFile.GetPath(folder, playerId, Extension))
    {
    }

    public string Path => path;

    public string PlayerId => System.IO.Path.GetFileNameWithoutExtension(path);

    /// <summary>The time until the last save has to be flushed with <see cref="Flush"/>, or null if nothing has to be flushed.</summary>
    public TimeSpan? TimeToFlush => !_waiting.IsRunning ? null
        : _waiting.Elapsed < FlushInterval ? FlushInterval - _waiting.Elapsed : TimeSpan.Zero;

    /// <summary>The time of the last save, in UTC.</summary>
    public DateTime LastSave => File.GetLastWriteTimeUtc(File.Exists(path) ? path : CopyPath);

    string CopyPath => path + CopyExtension;

    string DamagedPath => path + DamagedExtension;

    /// <summary>The paths of all existing files of the player.</summary>
    IEnumerable<string> Files => new[] { path, CopyPath, DamagedPath }.Where(File.Exists);

    /// <summary>Returns all profiles in a folder, ordered by id. Finds a profile even if only the backup copy of its file exists.</summary>
    public static IEnumerable<ProfileFile> All(string folder) => Directory.GetFiles(folder, $"*{Extension}*")
        .Select(file => file.EndsWith(CopyExtension, StringComparison.Ordinal) ? file[..^CopyExtension.Length] : file)
        .Where(file => file.EndsWith(Extension, StringComparison.Ordinal))
        .Distinct().Order(StringComparer.Ordinal).Select(file => new ProfileFile(file));

    /// <summary>Stores a profile without modules. The server creates the modules at the next login.</summary>
    public static void CreateNew(string folder, string playerId) => new ProfileFile(folder, playerId).Write(new() { Id = playerId, Data = new() });

    /// <summary>Reads the profile, or its backup copy if the file is missing or damaged. Returns null if the player has no profile.</summary>
    /// <remarks>Also flushes the file and creates the backup copy if these steps are missing, for example after a crash.</remarks>
    /// <param name="check">Throws if a profile can't be used. Its file then counts as damaged, except after a <see cref="DowngradeException"/>.</param>
    /// <exception cref="ProfileLostException">There are files, but none of them can be read. They stay unchanged.</exception>
    public ProfileData? Read(Action<ProfileData>? check = null)
    {
        _isFlushed = false;
        List<Exception> damages = [];
        if (TryRead(path, check, damages) is { } profile)
        {
            // Flushing also creates the backup copy, which a new player's profile doesn't need: it has no modules yet.
            if (profile.Data!.Count > 0)
                Flush();
            return profile;
        }
        if (TryRead(CopyPath, check, damages) is { } copy)
        {
            Logger.Current.LogWarning($"The profile can't be read, so its copy is used: {damages.FirstOrDefault()?.Message ?? "it is missing"}");
            KeepDamaged();
            return copy;
        }
        return damages.Count == 0 ? null : throw new ProfileLostException(PlayerId, new AggregateException(damages));
    }

    /// <summary>Saves the profile. If the process ends while it saves, either the old or the new profile is still complete.</summary>
    public void Write(ProfileData profile)
    {
        SealedFile.Write(path, stream => Helpers.SerializeProfileData(profile, stream), keepTo: _isFlushed ? CopyPath : null);
        _isFlushed = false;
        _waiting.Start();
    }

    /// <summary>Flushes the last save to the disk, so that it survives a power cut.</summary>
    public void Flush()
    {
        _waiting.Reset();
        // If the player has deleted the file, there is nothing to flush. The next save creates the file again.
        if (_isFlushed || !File.Exists(path))
            return;
        SealedFile.Flush(path);
        // Another instance for the same file may create the copy at the same time, so an existing one is no error.
        if (!File.Exists(CopyPath))
            SafeFile.WhenFree(() => File.Copy(path, CopyPath, overwrite: true));
        _isFlushed = true;
    }

    public void Delete()
    {
        foreach (string file in Files)
            SafeFile.Delete(file);
        _isFlushed = false;
    }

    /// <summary>Moves all files of the player to another folder. Adds a number to their names, so that they don't replace other files there.</summary>
    public void MoveTo(string folder)
    {
        Directory.CreateDirectory(folder);
        int number = 1;
        while (Directory.EnumerateFiles(folder, $"{number} *").Any())
            number++;
        foreach (string file in Files)
            SafeFile.Move(file, System.IO.Path.Combine(folder, $"{number} {System.IO.Path.GetFileName(file)}"));
        _isFlushed = false;
    }

    /// <summary>
    /// Copies the damaged file before the next save replaces it, because another build may be able to read it. Errors
    /// are only logged.
    /// </summary>
    void KeepDamaged()
    {
        try
        {
            if (File.Exists(path))
                SafeFile.WhenFree(() => File.Copy(path, DamagedPath, overwrite: true));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Logger.Current.LogWarning($"The damaged profile can't be copied: {failure.Message}");
        }
    }

    /// <summary>Reads a file. Returns null if it is missing or damaged; the damage is added to <paramref name="damages"/>.</summary>
    static ProfileData? TryRead(string path, Action<ProfileData>? check, List<Exception> damages)
    {
        try
        {
            var profile = Read(path);
            check?.Invoke(profile);
            return profile;
        }
        catch (Exception missing) when (missing is FileNotFoundException or DirectoryNotFoundException)
        {
            return null;
        }
        // If the file is locked, access is denied or it comes from a newer build, it may be undamaged. The caller gets these exceptions.
        catch (Exception damage) when (damage is not (UnauthorizedAccessException or DowngradeException))
        {
            damages.Add(damage);
            return null;
        }
    }

    static ProfileData Read(string path)
    {
        var (content, isSealed) = SealedFile.Read(path);
        var profile = Helpers.DeserializeProfileData(new MemoryStream(content));
        if (isSealed)
            return profile;

        // Files of older builds have no checksum, and end with the player's id. Other files lose their checksum if a power cut replaces their end with zeros.
        byte[] missingEnd = new byte[8];
        if (content.AsSpan().EndsWith(missingEnd))
            throw new InvalidDataException("The end of the file is missing");

        // A file of zeros, for example, can be read as a profile without any data.
        if (profile.Id == null || profile.Data!.Count == 0)
            throw new InvalidDataException("The file contains no profile");
        foreach (var (name, document) in profile.Data!)
            if (BsonInput.TryParse(document) == null)
                throw new InvalidDataException($"The document of module {name} is damaged");
        return profile;
    }
}

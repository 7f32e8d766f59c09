using System.Diagnostics;

namespace Corvane;

/// <summary>A player's whole profile on disk, with a copy beside it.</summary>
/// <remarks>
/// A disk can damage what was written well, and a power cut what it still had in its memory. So the copy is always a
/// profile that once was on the disk whole, and only another such profile takes its place.
/// </remarks>
public sealed class ProfileFile(string path)
{
    public const string Extension = ".profile";
    const string CopyExtension = ".old", DamagedExtension = ".damaged";

    /// <summary>How much play a power cut may cost. Waiting for the disk takes longer than all the rest of a save.</summary>
    public static readonly TimeSpan ForceInterval = TimeSpan.FromSeconds(1);

    /// <summary>Runs since the first save that waits for the disk.</summary>
    readonly Stopwatch _waiting = new();

    /// <summary>The file is whole and on the disk itself, so that it can become the copy.</summary>
    bool _isForced;

    public ProfileFile(string folder, string? playerId) : this(LocalFile.GetPath(folder, playerId, Extension))
    {
    }

    public string Path => path;

    public string PlayerId => System.IO.Path.GetFileNameWithoutExtension(path);

    /// <summary>How long the last save may still wait for <see cref="Force"/>; null when nothing waits.</summary>
    public TimeSpan? TimeToForce => !_waiting.IsRunning ? null
        : _waiting.Elapsed < ForceInterval ? ForceInterval - _waiting.Elapsed : TimeSpan.Zero;

    /// <summary>When the player last did something.</summary>
    public DateTime LastSave => File.GetLastWriteTimeUtc(File.Exists(path) ? path : CopyPath);

    string CopyPath => path + CopyExtension;

    string DamagedPath => path + DamagedExtension;

    /// <summary>All that there is of the player.</summary>
    IEnumerable<string> Files => new[] { path, CopyPath, DamagedPath }.Where(File.Exists);

    /// <summary>The profiles of a folder, also those of which only the copy is left, in the order of their ids.</summary>
    public static IEnumerable<ProfileFile> All(string folder) => Directory.GetFiles(folder, $"*{Extension}*")
        .Select(file => file.EndsWith(CopyExtension, StringComparison.Ordinal) ? file[..^CopyExtension.Length] : file)
        .Where(file => file.EndsWith(Extension, StringComparison.Ordinal))
        .Distinct().Order(StringComparer.Ordinal).Select(file => new ProfileFile(file));

    /// <summary>A profile without any module: the player begins with the next login.</summary>
    public static void CreateNew(string folder, string playerId) => new ProfileFile(folder, playerId).Write(new() { Id = playerId, Data = new() });

    /// <summary>The stored profile; null for a player who has none. What can't be read whole gives way to the copy.</summary>
    /// <param name="check">Fails for a profile that nobody can play with, which then counts as damaged.</param>
    /// <exception cref="ProfileLostException">There is something, and none of it can be read. It stays as it is.</exception>
    public ProfileData? Read(Action<ProfileData>? check = null)
    {
        _isForced = false;
        List<Exception> damages = [];
        if (TryRead(path, check, damages) is { } profile)
        {
            // Without modules it is the beginning of a player, and no copy for later.
            if (profile.Data!.Count > 0)
                Force();
            return profile;
        }
        if (TryRead(CopyPath, check, damages) is { } copy)
        {
            Logger.Current.LogWarning($"The profile can't be read, so its copy takes its place: {damages.FirstOrDefault()?.Message ?? "it is missing"}");
            KeepDamaged();
            return copy;
        }
        return damages.Count == 0 ? null : throw new ProfileLostException(PlayerId, new AggregateException(damages));
    }

    /// <summary>Whatever happens to this process meanwhile, the old profile or the new one remains whole.</summary>
    public void Write(ProfileData profile)
    {
        SealedFile.Write(path, stream => Helpers.SerializeProfileData(profile, stream), keepTo: _isForced ? CopyPath : null);
        _isForced = false;
        _waiting.Start();
    }

    /// <summary>From now on the last save also outlives a power cut.</summary>
    public void Force()
    {
        _waiting.Reset();
        // Whoever deletes the file of a running game loses nothing: the next save brings it back.
        if (_isForced || !File.Exists(path))
            return;
        SealedFile.Force(path);
        if (!File.Exists(CopyPath))
            File.Copy(path, CopyPath);
        _isForced = true;
    }

    public void Delete()
    {
        foreach (string file in Files)
            LocalFile.Insist(() => File.Delete(file));
        _isForced = false;
    }

    /// <summary>Moves the profile and its copies to another folder, in which files may have the same names.</summary>
    public void MoveTo(string folder)
    {
        Directory.CreateDirectory(folder);
        int number = 1;
        while (Directory.EnumerateFiles(folder, $"{number} *").Any())
            number++;
        foreach (string file in Files)
            LocalFile.Insist(() => File.Move(file, System.IO.Path.Combine(folder, $"{number} {System.IO.Path.GetFileName(file)}")));
        _isForced = false;
    }

    /// <summary>The next save replaces it, and another build may be able to read it. The player goes on even if that fails.</summary>
    void KeepDamaged()
    {
        try
        {
            if (File.Exists(path))
                LocalFile.Insist(() => File.Copy(path, DamagedPath, overwrite: true));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Logger.Current.LogWarning($"The damaged profile can't be kept: {failure.Message}");
        }
    }

    /// <summary>Null when there is no such file, or when it can't be read, which adds to the damages.</summary>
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
        // Nobody may read it just now, or only a newer build can, but it can be whole.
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

        // Zeros, for example, read as a profile in which everything is missing.
        if (profile.Id == null || profile.Data!.Count == 0)
            throw new InvalidDataException("It holds no profile");
        foreach (var (name, document) in profile.Data!)
            if (BsonInput.TryParse(document) == null)
                throw new InvalidDataException($"Its module {name} is no document");
        return profile;
    }
}

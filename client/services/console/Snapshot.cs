using System.Globalization;
using Corvane.Network;

namespace Corvane.Services;

/// <summary>A farm that a developer has saved in a separate file. The file is called <c>DEVICE@TIME</c>, or <c>DEVICE@TIME@NAME</c> if it has a name.</summary>
public sealed class Snapshot
{
    const char SEPARATOR = '@';

    /// <summary>The characters that at least one operating system doesn't allow in file names. Without them, snapshots can be copied to any computer.</summary>
    static readonly char[] ForbiddenInNames = [.. "<>:\"/\\|?*", .. Enumerable.Range(0, 32).Select(code => (char)code)];

    public Snapshot(string filePath)
    {
        this.filePath = filePath;
        string[] parts = Path.GetFileNameWithoutExtension(filePath).Split(SEPARATOR, 3);
        deviceId = parts[0];
        bool hasTime = int.TryParse(parts.ElementAtOrDefault(1), CultureInfo.InvariantCulture, out int seconds);
        timestamp = new(seconds);
        name = hasTime ? parts.ElementAtOrDefault(2) : null;
        if (!hasTime && parts.Length > 1)
            Log.Exception(new FormatException($"The file isn't a snapshot, because its name contains no time: {filePath}"));
    }

    public static string DirPath => Path.Combine(App.Platform.DataFolder, "snapshots");

    public string filePath { get; }

    /// <summary>The masked device ID. With the real one, anybody could log in as the player.</summary>
    public string deviceId { get; }

    public Timestamp timestamp { get; }
    public string? name { get; }

    /// <summary>The name, if there is one, and the device ID, as rich text. With a name, the text begins with a space.</summary>
    public string ProfileName => string.IsNullOrEmpty(name) ? deviceId : $" <color=brown>{name}</color> {deviceId}";

    /// <summary>Saves the current player's farm as a snapshot. Does nothing if no player is logged in.</summary>
    /// <exception cref="ArgumentException">The name contains characters that aren't allowed in file names.</exception>
    public static void Create(string? name)
    {
        if (Profile.current is not { } profile)
            return;
        string file = $"{Secrets.Mask(Connection.DeviceId)}{SEPARATOR}{GameTime.realtime.value}";
        if (!string.IsNullOrWhiteSpace(name))
            file += SEPARATOR + name;
        var content = new MemoryStream();
        Helpers.SerializeProfileData(profile.DumpProfile(), content);
        SaveFile(file, content.ToArray());
    }

    /// <summary>Saves a farm as a snapshot.</summary>
    /// <param name="fileName">The name of the file without its extension, in the form that <see cref="Snapshot"/> describes.</param>
    /// <inheritdoc cref="Create"/>
    public static void SaveFile(string fileName, byte[] data)
    {
        if (fileName.IndexOfAny(ForbiddenInNames) >= 0)
            throw new ArgumentException($"The name contains characters that file names can't contain: {fileName}", nameof(fileName));
        Directory.CreateDirectory(DirPath);
        File.WriteAllBytes(Path.Combine(DirPath, fileName + ProfileFile.Extension), data);
    }

    /// <summary>Returns all snapshots. The newest one comes first.</summary>
    public static IEnumerable<Snapshot> GetAll() => !Directory.Exists(DirPath) ? []
        : Directory.GetFiles(DirPath).Select(file => new Snapshot(file)).OrderByDescending(snapshot => snapshot.timestamp.value);

    public static void RemoveAll()
    {
        if (Directory.Exists(DirPath))
            Directory.Delete(DirPath, recursive: true);
    }

    /// <summary>Replaces a player's farm on a server with the farm of this snapshot.</summary>
    public async Task ApplyToProfile(ProfileConfig profileConfig, ServerVersionInfo serverInfo)
    {
        if (File.Exists(filePath))
            await Connection.ResetProfile(profileConfig, serverInfo, await File.ReadAllBytesAsync(filePath));
        else
            Log.Warning($"The snapshot no longer exists: {filePath}");
    }

    public override string ToString() => $"<color=blue>{timestamp.ToShortString("MM/dd HH:mm")}</color> {ProfileName.TrimStart()}";
}

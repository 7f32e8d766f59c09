using System.Globalization;
using System.Text;
using Corvane.Contracts;

namespace Corvane;

/// <summary>Reads and writes the files of timed events and their leaderboards. A file consists of names and values, all as text.</summary>
/// <remarks>Damaged files are logged and skipped, and stay unchanged.</remarks>
sealed class TLEFiles(string folder)
{
    const string EventExtension = ".tle", LeaderboardExtension = ".lbd";

    /// <summary>The maximum number of players on a leaderboard, for events whose file doesn't contain it.</summary>
    const uint DefaultBasketSize = 20;

    public List<TLEInstanceProperties> ReadEvents() => ReadAll(EventExtension, values => new TLEInstanceProperties
    {
        Id = values["Id"],
        StartTime = new Timestamp(Parse<int>(values["StartTime"])).ToDateTime,
        Duration = new Duration(Parse<int>(values["Duration"])).ToTimeSpan,
        RatingBasketSize = values.TryGetValue("RatingBasketSize", out string? size) ? Parse<uint>(size) : DefaultBasketSize,
        BinaryPayload = values.GetValueOrDefault("BinaryPayload") is { } payload ? Convert.FromBase64String(payload) : null,
    });

    public void Write(TLEInstanceProperties properties) => Write(properties.Id, EventExtension, new()
    {
        ["Id"] = properties.Id,
        ["StartTime"] = ToText(Timestamp.FromDateTime(properties.StartTime).value),
        ["Duration"] = ToText(Duration.FromTimeSpan(properties.Duration).value),
        ["RatingBasketSize"] = ToText(properties.RatingBasketSize),
        ["BinaryPayload"] = properties.BinaryPayload == null ? null : Convert.ToBase64String(properties.BinaryPayload),
    });

    public List<(string id, uint tier, TLELeaderboardStub.Users users)> ReadLeaderboards() => ReadAll(LeaderboardExtension, values => (
        values["Id"]!,
        Parse<uint>(values["Tier"]),
        Serialization.DeserializeFromString<TLELeaderboardStub.Users>(values["Users"]!) ?? new()));

    public void Write(TLELeaderboardProperties properties, TLELeaderboardStub.Users users) => Write(properties.Id, LeaderboardExtension, new()
    {
        ["Id"] = properties.Id,
        ["Tier"] = ToText(properties.Tier),
        ["Users"] = Serialization.SerializeToString(users, indent: true),
    });

    /// <summary>Deletes an event with all its leaderboards.</summary>
    public void Delete(string eventId)
    {
        SafeFile.Delete(LocalFile.GetPath(OpenFolder(), eventId, EventExtension));
        foreach (string path in Directory.GetFiles(OpenFolder(), "*" + LeaderboardExtension))
            if (EventOf(Path.GetFileNameWithoutExtension(path)) == eventId)
                SafeFile.Delete(path);
    }

    /// <summary>Returns the id of a leaderboard's event: "ev7" for "ev7_lb2_3".</summary>
    /// <remarks>If the leaderboard's id has fewer than three parts, the result is empty.</remarks>
    public static string EventOf(string leaderboardId) => string.Join(
        TLELeaderboardExtensions.SEPARATOR, leaderboardId.Split(TLELeaderboardExtensions.SEPARATOR).SkipLast(2));

    void Write(string? id, string extension, Dictionary<string, string?> values)
    {
        byte[] text = Encoding.UTF8.GetBytes(Serialization.SerializeToString(values, indent: true));
        SafeFile.Write(LocalFile.GetPath(OpenFolder(), id, extension), stream => stream.Write(text), flush: true);
    }

    /// <summary>Reads all files with an extension, except for damaged ones.</summary>
    /// <param name="extension">The extension.</param>
    /// <param name="convert">Converts the values of one file. If it throws an exception, the file counts as damaged.</param>
    List<T> ReadAll<T>(string extension, Func<Dictionary<string, string?>, T> convert)
    {
        var contents = new List<T>();
        foreach (string path in Directory.GetFiles(OpenFolder(), "*" + extension))
            try
            {
                string text = SafeFile.WhenFree(() => File.ReadAllText(path));
                contents.Add(convert(Serialization.DeserializeFromString<Dictionary<string, string?>>(text)!));
            }
            // A file that another program has locked isn't damaged. The players would lose their scores if it was skipped, so the caller gets the exception.
            catch (Exception damage) when (damage is not FileInUseException)
            {
                Logger.Current.LogException(damage);
            }
        return contents;
    }

    /// <summary>Returns the path of the folder. Creates the folder if it is missing.</summary>
    string OpenFolder()
    {
        LocalFile.MakeFolder(folder);
        return folder;
    }

    static T Parse<T>(string? number) where T : IParsable<T> => T.Parse(number!, CultureInfo.InvariantCulture);

    static string ToText(long number) => number.ToString(CultureInfo.InvariantCulture);
}

using System.Globalization;
using System.Text;
using Corvane.Contracts;

namespace Corvane;

/// <summary>
/// Reads and writes the files of timed events and their leaderboards. Damaged files are skipped and stay unchanged.
/// </summary>
sealed class TLEFiles(string folder)
{
    const string EventExtension = ".tle";
    const string LeaderboardExtension = ".lbd";
    const uint DefaultBasketSize = 20;

    string Folder
    {
        get
        {
            LocalFile.MakeFolder(folder);
            return folder;
        }
    }

    public IEnumerable<TLEInstanceProperties> ReadEvents() => ReadAll(EventExtension, values => new TLEInstanceProperties
    {
        Id = values["Id"],
        StartTime = new Timestamp(ToNumber(values["StartTime"])).ToDateTime,
        Duration = new Duration(ToNumber(values["Duration"])).ToTimeSpan,
        RatingBasketSize = values.TryGetValue("RatingBasketSize", out string? size) ? (uint)ToNumber(size) : DefaultBasketSize,
        BinaryPayload = values.GetValueOrDefault("BinaryPayload") is { } payload ? Convert.FromBase64String(payload) : null,
    });

    public IEnumerable<(string id, uint tier, TLELeaderboardStub.Users users)> ReadLeaderboards() =>
        ReadAll(LeaderboardExtension, values => (
            values["Id"]!,
            (uint)ToNumber(values["Tier"]),
            Serialization.DeserializeFromString<TLELeaderboardStub.Users>(values["Users"]!) ?? new()));

    public void Write(TLEInstanceProperties properties) => Write(properties.Id, EventExtension, new()
    {
        ["Id"] = properties.Id,
        ["StartTime"] = ToText(Timestamp.FromDateTime(properties.StartTime).value),
        ["Duration"] = ToText(Duration.FromTimeSpan(properties.Duration).value),
        ["RatingBasketSize"] = ToText(properties.RatingBasketSize),
        ["BinaryPayload"] = properties.BinaryPayload == null ? null : Convert.ToBase64String(properties.BinaryPayload),
    });

    public void Write(TLELeaderboardProperties properties, TLELeaderboardStub.Users users) => Write(properties.Id, LeaderboardExtension, new()
    {
        ["Id"] = properties.Id,
        ["Tier"] = ToText(properties.Tier),
        ["Users"] = Serialization.SerializeToString(users, indent: true),
    });

    /// <summary>Deletes an event with all its leaderboards.</summary>
    public void Delete(string eventId)
    {
        SafeFile.Delete(LocalFile.GetPath(Folder, eventId, EventExtension));
        foreach (string path in Directory.GetFiles(Folder, "*" + LeaderboardExtension))
            if (EventOf(Path.GetFileNameWithoutExtension(path)) == eventId)
                SafeFile.Delete(path);
    }

    /// <summary>
    /// Returns the id of a leaderboard's event: "ev7" for "ev7_lb2_3". If the leaderboard's id has fewer than three parts, the result
    /// is empty.
    /// </summary>
    public static string EventOf(string leaderboardId) => string.Join(
        TLELeaderboardExtensions.SEPARATOR, leaderboardId.Split(TLELeaderboardExtensions.SEPARATOR).SkipLast(2));

    void Write(string? id, string extension, Dictionary<string, string?> values)
    {
        byte[] text = Encoding.UTF8.GetBytes(Serialization.SerializeToString(values, indent: true));
        SafeFile.Write(LocalFile.GetPath(Folder, id, extension), stream => stream.Write(text), flush: true);
    }

    IEnumerable<T> ReadAll<T>(string extension, Func<Dictionary<string, string?>, T> read)
    {
        foreach (string path in Directory.GetFiles(Folder, "*" + extension))
        {
            T content;
            try
            {
                content = read(Serialization.DeserializeFromString<Dictionary<string, string?>>(SafeFile.WhenFree(() => File.ReadAllText(path)))!);
            }
            catch (Exception exception) when (exception is not FileInUseException)
            {
                Logger.Current.LogException(exception);
                continue;
            }
            yield return content;
        }
    }

    static int ToNumber(string? text) => int.Parse(text!, NumberStyles.Integer, CultureInfo.InvariantCulture);

    static string ToText(long number) => number.ToString(CultureInfo.InvariantCulture);
}

using System.Text.Json;
using System.Text.Json.Nodes;

namespace Engine;

/// <summary>Small values by name, which outlive the app.</summary>
public sealed class Settings
{
    /// <summary>Seconds until what couldn't be written is tried again, perhaps on a disk that has room by then.</summary>
    const double RetryDelay = 10;

    static readonly JsonSerializerOptions Format = new() { WriteIndented = true };

    readonly string _path;
    readonly JsonObject _values;
    bool _changed;
    double _retryTime;

    internal Settings(string path)
    {
        _path = path;
        if (TryRead(path) is { } values)
        {
            _values = values;
            return;
        }
        _values = TryRead(CopyOf(path)) ?? [];
        _changed = _values.Count > 0;
    }

    public int GetInt(string name, int otherwise = 0) => _values[name] is JsonValue value && value.TryGetValue(out int number) ? number : otherwise;
    public string GetText(string name, string otherwise = "") => _values[name] is JsonValue value && value.TryGetValue(out string? text) ? text : otherwise;

    public void Set(string name, int value) => Change(name, value);
    public void Set(string name, string value) => Change(name, value);

    public void Delete(string name) => _changed |= _values.Remove(name);

    /// <summary>Once a frame, so that several changes are one file.</summary>
    /// <param name="now">By the app's clock. Without it, this is the last time, which can't wait.</param>
    internal void SaveChanges(double now = double.PositiveInfinity)
    {
        if (!_changed || now < _retryTime)
            return;
        try
        {
            // The device's id is among them, by which players find their profile again.
            SafeFile.Write(_path, Write, flush: true);
            // Nobody can make it up again when a disk has damaged the file.
            SafeFile.Write(CopyOf(_path), Write);
            _changed = false;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            _retryTime = now + RetryDelay;
            Log.Warning($"The settings can't be saved: {exception.Message}");
        }
    }

    void Change(string name, JsonNode value)
    {
        if (JsonNode.DeepEquals(_values[name], value))
            return;
        _values[name] = value;
        _changed = true;
    }

    void Write(Stream stream) => JsonSerializer.Serialize(stream, _values, Format);

    static string CopyOf(string path) => path + ".copy";

    /// <summary>Null when there is no such file, or when it can't be read.</summary>
    static JsonObject? TryRead(string path)
    {
        if (!File.Exists(path))
            return null;
        try
        {
            using var stream = File.OpenRead(path);
            var values = JsonNode.Parse(stream) as JsonObject ?? throw new JsonException("There is no object in it.");
            // Names and texts are decoded only when somebody asks for them, and that is too late to look at the copy.
            foreach (var (_, value) in values)
                (value as JsonValue)?.TryGetValue<string>(out _);
            return values;
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException or ArgumentException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The settings can't be read: {exception.Message}");
            return null;
        }
    }
}

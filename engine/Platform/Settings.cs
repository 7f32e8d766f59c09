using System.Text.Json;
using System.Text.Json.Nodes;

namespace Engine;

/// <summary>Named values that are saved in a file, so that they still exist when the app starts again.</summary>
public sealed class Settings
{
    /// <summary>The seconds until the next attempt if the settings can't be saved, for example because the disk is full.</summary>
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

    /// <summary>Saves the settings if they have changed. Called once per frame, so that several changes are written together.</summary>
    /// <param name="now">The time on the app's clock: a failed attempt is only repeated after some seconds. Left out to try at once when the app ends.</param>
    internal void SaveChanges(double now = double.PositiveInfinity)
    {
        if (!_changed || now < _retryTime)
            return;
        try
        {
            // Waits for the disk, because the settings contain the device's id. Players who lose this id lose access to their profile.
            SafeFile.Write(_path, Write, flush: true);
            // The copy is read at the next start if the settings file is damaged, because the device's id can't be created again.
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

    /// <summary>Returns the settings in a file, or null if the file doesn't exist or can't be read.</summary>
    static JsonObject? TryRead(string path)
    {
        if (!File.Exists(path))
            return null;
        try
        {
            using var stream = File.OpenRead(path);
            var values = JsonNode.Parse(stream) as JsonObject ?? throw new JsonException("The file contains no JSON object.");
            // JsonNode decodes texts only when they are read. Reading them all shows damage while the settings can still be loaded from the copy.
            foreach (var (_, value) in values)
                (value as JsonValue)?.TryGetValue<string>(out _);
            return values;
        }
        catch (Exception exception)
            when (exception is JsonException or InvalidOperationException or ArgumentException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The settings can't be read: {exception.Message}");
            return null;
        }
    }
}

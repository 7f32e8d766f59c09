using System.Text.Json;
using System.Text.Json.Nodes;

namespace Engine;

/// <summary>Named values that are saved in a file, so that they still exist when the app starts again.</summary>
public sealed class Settings
{
    /// <summary>The seconds until the next attempt if the settings can't be saved, for example because the disk is full.</summary>
    const double RetryDelay = 10;

    static readonly JsonSerializerOptions Format = new() { WriteIndented = true };

    readonly CopiedFile _file;
    readonly JsonObject _values;
    bool _changed;
    double _retryTime;

    internal Settings(string path)
    {
        _file = new(path);
        _values = _file.Read(Parse, out bool isOutdated) ?? [];
        _changed = isOutdated && _values.Count > 0;
    }

    public int GetInt(string name, int otherwise = 0) => _values[name] is JsonValue value && value.TryGetValue(out int number) ? number : otherwise;
    public string GetText(string name, string otherwise = "") => _values[name] is JsonValue value && value.TryGetValue(out string? text) ? text : otherwise;

    public void Set(string name, int value) => Change(name, value);
    public void Set(string name, string value) => Change(name, value);

    public void Delete(string name) => _changed |= _values.Remove(name);

    /// <summary>Saves the settings if they have changed. Called once per frame, so that several changes are written together.</summary>
    /// <param name="now">The time on the app's clock. A failed attempt is only repeated after some seconds.</param>
    internal void SaveChanges(double now)
    {
        if (_changed && now >= _retryTime)
            Save(now).Forget();
    }

    /// <summary>Saves the last changes when the app ends. Waits if another program has locked the file.</summary>
    internal void Close()
    {
        SaveChanges(double.PositiveInfinity);
        _file.Finish();
    }

    async Task Save(double now)
    {
        _changed = false;
        // The file has a copy because it contains the device's id. Players who lose this id lose access to their profile.
        bool isSaved = await _file.Save(JsonSerializer.SerializeToUtf8Bytes(_values, Format));
        if (isSaved)
            return;
        _changed = true;
        _retryTime = now + RetryDelay;
    }

    void Change(string name, JsonNode value)
    {
        if (JsonNode.DeepEquals(_values[name], value))
            return;
        _values[name] = value;
        _changed = true;
    }

    static JsonObject Parse(byte[] content)
    {
        var values = JsonNode.Parse(content) as JsonObject ?? throw new JsonException("The file contains no JSON object.");
        // JsonNode decodes texts only when they are read. Reading them all shows damage while the settings can still be loaded from the copy.
        foreach (var (_, value) in values)
            (value as JsonValue)?.TryGetValue<string>(out _);
        return values;
    }
}

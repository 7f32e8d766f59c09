namespace Corvane.Services;

/// <summary>Replaces the crash service on platforms without one. Writes the reports to the log.</summary>
public sealed class FakeCrashController : ICrashController
{
    readonly SortedDictionary<string, string> _keys = new(StringComparer.Ordinal);

    public void Init() { }

    public Task<bool> WaitForInit() => Task.FromResult(true);

    public void SetUserId(string id) => SetCustomKey("User", id);

    public void SetCustomKey(string key, string value) => _keys[key] = value;

    public void SetCollectionEnabled(bool on) { }

    /// <summary>Does nothing, because the message is already in the log.</summary>
    public void Log(string message) { }

    public void LogException(Exception exception) =>
        Engine.Log.Warning($"{exception}\n{string.Join("; ", _keys.Where(key => key.Value != "").Select(key => $"{key.Key} = {key.Value}"))}");
}

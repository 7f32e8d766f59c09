namespace Corvane.Services;

/// <summary>Replaces the crash service on platforms without one. Writes the reports to the log, which already contains all other messages.</summary>
public sealed class FakeCrashController : ICrashController
{
    readonly SortedDictionary<string, string> _keys = new(StringComparer.Ordinal);

    public void SetUserId(string id) => SetCustomKey("User", id);

    public void SetCustomKey(string key, string value) => _keys[key] = value;

    public void LogException(Exception exception) =>
        Engine.Log.Warning($"{exception}\n{string.Join("; ", _keys.Where(key => key.Value != "").Select(key => $"{key.Key} = {key.Value}"))}");
}

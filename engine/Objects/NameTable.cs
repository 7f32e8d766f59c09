namespace Engine;

/// <summary>Gives each name a number, in the order in which the names are first used. Can be called on any thread.</summary>
sealed class NameTable(int most, params string[] first)
{
    readonly Lock _lock = new();
    readonly List<string> _names = [.. first];

    public int Number(string name)
    {
        lock (_lock)
        {
            int number = _names.IndexOf(name);
            if (number >= 0)
                return number;
            if (_names.Count == most)
                throw new InvalidOperationException($"No room for '{name}': all {most} are taken by {string.Join(", ", _names)}.");
            _names.Add(name);
            return _names.Count - 1;
        }
    }
}

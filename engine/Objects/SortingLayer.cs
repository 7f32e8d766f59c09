using System.Collections.Concurrent;

namespace Engine;

/// <summary>Decides first, before orders, what is drawn over what among flat things and canvases.</summary>
public readonly record struct SortingLayer
{
    static readonly ConcurrentDictionary<string, SortingLayer> All = new() { ["Default"] = default };

    /// <summary>Null for <see cref="Default"/>, so that the default value is a proper layer.</summary>
    string? DefinedName { get; init; }

    internal int Level { get; private init; }

    public static SortingLayer Default => default;

    /// <summary>Higher levels are drawn later. <see cref="Default"/> has level 0.</summary>
    public static SortingLayer Define(string name, int level)
    {
        var layer = All.GetOrAdd(name, static (name, level) => new() { DefinedName = name, Level = level }, level);
        return layer.Level == level ? layer : throw new InvalidOperationException($"Sorting layer '{name}' has level {layer.Level} already, not {level}.");
    }
}

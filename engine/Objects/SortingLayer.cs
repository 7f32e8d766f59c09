using System.Collections.Concurrent;

namespace Engine;

/// <summary>Decides which renderers and canvases are drawn over others. Within one sorting layer, the sorting order decides.</summary>
public readonly record struct SortingLayer
{
    static readonly ConcurrentDictionary<string, SortingLayer> All = new() { ["Default"] = default };

    /// <summary>The name, or null for <see cref="Default"/>, so that the default value of this type is valid.</summary>
    string? DefinedName { get; init; }

    internal int Level { get; private init; }

    public static SortingLayer Default => default;

    /// <summary>Returns the sorting layer with this name, or creates it. Higher levels are drawn over lower ones; <see cref="Default"/> has level 0.</summary>
    public static SortingLayer Define(string name, int level)
    {
        var layer = All.GetOrAdd(name, static (name, level) => new() { DefinedName = name, Level = level }, level);
        return layer.Level == level ? layer : throw new InvalidOperationException($"Sorting layer '{name}' has level {layer.Level} already, not {level}.");
    }
}

using System.Collections.Concurrent;

namespace Engine;

/// <summary>The name of a shader value. Converting a string takes a search, so keep the name: <c>static readonly ShaderValueName Tint = "_Color";</c></summary>
public readonly record struct ShaderValueName
{
    static readonly ConcurrentDictionary<string, int> Numbers = new();

    internal int Number { get; private init; }

    public static implicit operator ShaderValueName(string name) => new() { Number = Numbers.GetOrAdd(name, static _ => Numbers.Count + 1) };
}

namespace Corvane;

/// <summary>Random numbers that depend on nothing but a seed.</summary>
public sealed class ScopeRandom(int seed)
{
#pragma warning disable RS0030 // With a seed, .NET's generator gives the same numbers everywhere.
    readonly Random _random = new(seed);

    /// <summary>A number from 0 up to, but without, the largest integer.</summary>
    public int Next() => _random.Next();
#pragma warning restore RS0030
}

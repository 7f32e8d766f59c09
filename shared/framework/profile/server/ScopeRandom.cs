namespace Corvane;

/// <summary>Random numbers that depend only on a seed.</summary>
public sealed class ScopeRandom(int seed)
{
#pragma warning disable RS0030 // With a seed, .NET's generator gives the same numbers everywhere.
    readonly Random _random = new(seed);

    /// <summary>Returns a number from 0 up to, but not including, <see cref="int.MaxValue"/>.</summary>
    public int Next() => _random.Next();
#pragma warning restore RS0030
}

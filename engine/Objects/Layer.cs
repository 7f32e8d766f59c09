namespace Engine;

/// <summary>One of 32 named groups of objects. Keep each in a <c>static readonly</c> field.</summary>
public readonly record struct Layer
{
    static readonly NameTable Names = new(32, "Default");

    internal int Number { get; private init; }

    public static Layer Default => default;

    /// <summary>The layer of that name, made at the first call.</summary>
    public static Layer Named(string name) => new() { Number = Names.Number(name) };
}

namespace Engine;

/// <summary>A named group of objects, by which cameras and ray casts select what they see.</summary>
/// <remarks>There can be at most 32 layers. Keep each layer in a <c>static readonly</c> field.</remarks>
public readonly record struct Layer
{
    static readonly NameTable Names = new(32, "Default");

    internal int Number { get; private init; }

    public static Layer Default => default;

    /// <summary>Returns the layer with this name. The first call creates it.</summary>
    public static Layer Named(string name) => new() { Number = Names.Number(name) };
}

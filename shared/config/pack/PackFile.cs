namespace Corvane;

/// <summary>The name and the text of a content file.</summary>
public readonly record struct PackFile(string Name, ReadOnlyMemory<byte> Text)
{
    public static PackFile From(string name, string text) => new(name, System.Text.Encoding.UTF8.GetBytes(text));
}

namespace Corvane;

/// <summary>A JSON value of a content file, with the file's name and the line.</summary>
public sealed class PackNode
{
    public required string File { get; init; }
    public required int Line { get; init; }
    public required PackNodeKind Kind { get; init; }

    /// <summary>The value as written in the file, if it is a text, a number or a Boolean.</summary>
    public string Text { get; init; } = "";

    /// <summary>The elements, if the value is an array.</summary>
    public List<PackNode> Items { get; } = [];

    /// <summary>The members in the order of the file, if the value is an object.</summary>
    public System.Collections.Generic.OrderedDictionary<string, PackNode> Members { get; } = [];

    public PackNode? this[string member] => Members.GetValueOrDefault(member);
}

public enum PackNodeKind
{
    Null,
    Boolean,
    Number,
    Text,
    Array,
    Object,
}

namespace Corvane;

/// <summary>A value of a content file that knows where it stands.</summary>
public sealed class PackNode
{
    public required string File { get; init; }
    public required int Line { get; init; }
    public required PackNodeKind Kind { get; init; }

    /// <summary>Of a text, a number or a truth value, as it is written.</summary>
    public string Text { get; init; } = "";

    /// <summary>Of an array.</summary>
    public List<PackNode> Items { get; } = [];

    /// <summary>Of an object, in their order.</summary>
    public System.Collections.Generic.OrderedDictionary<string, PackNode> Members { get; } = [];

    public PackNode? this[string member] => Members.GetValueOrDefault(member);
}

public enum PackNodeKind
{
    Null,
    Truth,
    Number,
    Text,
    Array,
    Object,
}

namespace Corvane;

/// <summary>A named object of the content files. It exists before its fields are set, so that others can refer to it.</summary>
sealed class PackRecord(string className, string name, PackNode node, object value)
{
    public string ClassName { get; } = className;
    public string Name { get; } = name;
    public PackNode Node { get; } = node;
    public object Value { get; } = value;

    /// <summary>The record's components. They exist before their fields are set, so that others can refer to them.</summary>
    public List<(GameItemComponent Component, PackNode Node)> Components { get; } = [];

    public string FullName => $"{ClassName}.{Name}";
}

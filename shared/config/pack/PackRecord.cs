namespace Corvane;

/// <summary>A named record of the content files. All records are created before their fields are set, so that they can refer to each other.</summary>
sealed class PackRecord(string className, string name, PackNode node, object value)
{
    public string ClassName { get; } = className;
    public string Name { get; } = name;
    public PackNode Node { get; } = node;
    public object Value { get; } = value;

    /// <summary>The record's components. They are created before any fields are set.</summary>
    public List<(GameItemComponent Component, PackNode Node)> Components { get; } = [];

    public string FullName => $"{ClassName}.{Name}";
}

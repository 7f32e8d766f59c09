namespace Corvane;

/// <summary>A named object of the content files, from the moment when it is only a name.</summary>
sealed class PackRecord(string className, string name, PackNode node, object value)
{
    public string ClassName { get; } = className;
    public string Name { get; } = name;
    public PackNode Node { get; } = node;
    public object Value { get; } = value;

    /// <summary>The components of a container, which others may refer to before they are filled.</summary>
    public List<(GameItemComponent Component, PackNode Node)> Components { get; } = [];

    public string FullName => $"{ClassName}.{Name}";
}

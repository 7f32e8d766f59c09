namespace Corvane;

/// <summary>Finds the records that content files refer to by name.</summary>
sealed class PackNames
{
    readonly Dictionary<string, List<PackRecord>> _byName = [];

    public void Add(PackRecord record)
    {
        if (!_byName.TryGetValue(record.Name, out var same))
            _byName[record.Name] = same = [];
        if (same.Find(other => other.ClassName == record.ClassName) is { } first)
            throw new PackValueException(record.Node, $"'{record.FullName}' is already defined in {first.Node.File}({first.Node.Line})");
        same.Add(record);
    }

    /// <summary>Returns the only suitable record with this name. If there are several, the content file must add the class: <c>Item.honey</c>.</summary>
    /// <param name="node">The position in the content file, for the error message.</param>
    /// <param name="text">The name as written in the content file.</param>
    /// <param name="wanted">What kind of record is expected, for the error message.</param>
    /// <param name="fits">Returns whether a record with this name is suitable.</param>
    public PackRecord Find(PackNode node, string text, string wanted, Func<PackRecord, bool> fits)
    {
        int point = text.IndexOf('.');
        string name = text[(point + 1)..];
        var found = _byName.GetValueOrDefault(name, []).FindAll(record => (point < 0 || record.ClassName == text[..point]) && fits(record));
        return found.Count switch
        {
            1 => found[0],
            0 => throw new PackValueException(node, $"there is no {wanted} '{text}'"),
            _ => throw new PackValueException(node,
                $"'{text}' is ambiguous, use one of these names: {string.Join(", ", found.Select(record => record.FullName))}"),
        };
    }

    public PackRecord Find(PackNode node, string text, Type type) =>
        Find(node, text, PackClasses.NameOf(type), record => type.IsInstanceOfType(record.Value));
}

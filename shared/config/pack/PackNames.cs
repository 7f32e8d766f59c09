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
            throw new PackValueException(record.Node, $"'{record.FullName}' stands in {first.Node.File}({first.Node.Line}) already");
        same.Add(record);
    }

    /// <summary>
    /// The one record of the name that fits. Where a name belongs to several that fit, the file has to write the
    /// class in front of it: <c>Item.honey</c>.
    /// </summary>
    /// <param name="wanted">What the file should have named, for the message.</param>
    public PackRecord Find(PackNode node, string text, string wanted, Func<PackRecord, bool> fits)
    {
        int point = text.IndexOf('.');
        string name = text[(point + 1)..];
        var found = _byName.GetValueOrDefault(name, []).FindAll(record => (point < 0 || record.ClassName == text[..point]) && fits(record));
        return found.Count switch
        {
            1 => found[0],
            0 => throw new PackValueException(node, $"there is no {wanted} '{text}'"),
            _ => throw new PackValueException(node, $"'{text}' has several meanings: {string.Join(", ", found.Select(record => record.FullName))}"),
        };
    }

    public PackRecord Find(PackNode node, string text, Type type) =>
        Find(node, text, PackClasses.NameOf(type), record => type.IsInstanceOfType(record.Value));
}

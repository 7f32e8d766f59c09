using System.Globalization;
using System.Text;

namespace Corvane;

/// <summary>
/// The id of every record by its full name, such as "Item.wheat". Saved profiles contain the ids, so an entry stays even if
/// its record is deleted.
/// </summary>
public sealed class PackIds
{
    readonly SortedDictionary<string, ItemId> _ids = new(StringComparer.Ordinal);
    readonly HashSet<ItemId> _taken = [];

    /// <summary>Whether new records have received ids, so that the file with the ids must be saved.</summary>
    public bool HasNew { get; private set; }

    /// <param name="node">The content of the file: an object with the name of each record and its id of 8 hexadecimal digits.</param>
    public static PackIds Read(PackNode node)
    {
        var ids = new PackIds();
        foreach (var (name, value) in node.Members)
        {
            var id = value.Text.ToItemId();
            if (id == ItemId.None || id.ToKeyString() != value.Text)
                throw new PackException([new(value.File, value.Line, $"'{value.Text}' is not an id of 8 hexadecimal digits")]);
            if (!ids._taken.Add(id))
                throw new PackException([new(value.File, value.Line, $"another record already has the id of '{name}'")]);
            ids._ids.Add(name, id);
        }
        return ids;
    }

    /// <summary>The id of a record. A new id is a hash of the name, so two developers who add the same record get the same id.</summary>
    public ItemId this[string name]
    {
        get
        {
            if (_ids.TryGetValue(name, out var id))
                return id;
            HasNew = true;
            string salted = name;
            while ((id = Hash(salted)) == ItemId.None || id.ResolveAlias() != id || !_taken.Add(id))
                salted += "+";
            return _ids[name] = id;
        }
    }

    /// <summary>Returns the text of the file with the ids, one record per line.</summary>
    public string Write()
    {
        var text = new StringBuilder("{\n");
        int left = _ids.Count;
        foreach (var (name, id) in _ids)
            text.Append(CultureInfo.InvariantCulture, $"  \"{name}\": \"{id.ToKeyString()}\"{(--left > 0 ? "," : "")}\n");
        return text.Append("}\n").ToString();
    }

    /// <summary>Returns the FNV-1a hash of the name.</summary>
    static ItemId Hash(string name)
    {
        uint hash = 2166136261;
        foreach (byte part in Encoding.UTF8.GetBytes(name))
            hash = unchecked((hash ^ part) * 16777619);
        return (ItemId)hash;
    }
}

namespace Corvane;

/// <summary>Reads lists of similar objects that content files write as a table with columns and rows.</summary>
/// <remarks>
/// For example, <c>{ "columns": "level cost", "rows": [[1, "money:20"], [2, "money:50"]] }</c>. If a cell is null, the object
/// lacks this member.
/// </remarks>
static class PackTable
{
    public static bool IsTable(PackNode node) =>
        node is { Kind: PackNodeKind.Object, Members.Count: 2 } && node["columns"] is not null && node["rows"] is not null;

    public static IEnumerable<PackNode> Rows(PackNode table)
    {
        string[] columns = table["columns"]!.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        foreach (var cells in table["rows"]!.Items)
        {
            if (cells.Items.Count != columns.Length)
                throw new PackValueException(cells, $"the row has {cells.Items.Count} cells, the table {columns.Length} columns");
            var row = new PackNode { File = cells.File, Line = cells.Line, Kind = PackNodeKind.Object };
            foreach (var (column, cell) in columns.Zip(cells.Items))
                if (cell.Kind != PackNodeKind.Null)
                    row.Members.Add(column, cell);
            yield return row;
        }
    }

    /// <summary>Returns the records of a section by name. In a table, the column "key" contains the names.</summary>
    public static IEnumerable<KeyValuePair<string, PackNode>> Named(PackNode section)
    {
        if (!IsTable(section))
            return section.Members;
        return Rows(section).Select(row =>
        {
            if (!row.Members.Remove("key", out var key))
                throw new PackValueException(row, "the row has no 'key'");
            return new KeyValuePair<string, PackNode>(key.Text, row);
        });
    }
}

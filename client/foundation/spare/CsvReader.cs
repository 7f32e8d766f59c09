using System.ComponentModel;
using System.Globalization;
using System.Reflection;

namespace Corvane;

/// <summary>Reads tables that were exported from a spreadsheet: the first line names the columns.</summary>
/// <remarks>
/// Values lose the quotes around them and all backslashes, and a comma in them becomes a full stop, so that "1,5" is a
/// number. Cells beyond the last column are left out, missing ones don't appear.
/// </remarks>
public static class CsvReader
{
    /// <summary>Each row by its columns' names: whole numbers, other numbers or texts.</summary>
    public static List<Dictionary<string, object>> Read(string text)
    {
        var (header, rows) = Split(text);
        return [.. rows.Select(row => header.Zip(row).ToDictionary(cell => cell.First, cell => Guess(Clean(cell.Second))))];
    }

    /// <summary>An object for each row. Its columns fill the fields and properties of the same names.</summary>
    /// <remarks>An empty cell repeats the one above.</remarks>
    /// <param name="text">The table.</param>
    /// <param name="constructor">Makes a row's object from the text of its type column.</param>
    /// <param name="typeField">The column that says which kind of object it is.</param>
    public static List<T> Read<T>(string text, Func<string?, T>? constructor = null, string? typeField = null)
    {
        constructor ??= _ => Activator.CreateInstance<T>();
        var (header, rows) = Split(text);
        int typeColumn = typeField == null ? -1 : Array.IndexOf(header, typeField);
        string?[] above = new string?[header.Length];
        string? type = null;
        var read = new List<T>();
        foreach (string[] row in rows)
        {
            if (typeColumn >= 0 && typeColumn < row.Length && row[typeColumn].Length > 0)
                type = row[typeColumn];
            object target = constructor(type)!;
            for (int column = 0; column < Math.Min(header.Length, row.Length); column++)
            {
                if (row[column].Length > 0 || above[column] == null)
                    above[column] = row[column];
                Set(target, header[column], Clean(above[column]!));
            }
            read.Add((T)target);
        }
        return read;
    }

    /// <summary>The text itself when it can't be read as that type.</summary>
    public static object Convert(string value, Type type)
    {
        if (type == typeof(string))
            return value;
        if (type.IsValueType && value.Length == 0)
            value = "0";
        try
        {
            return type.IsEnum ? Enum.Parse(type, value) : TypeDescriptor.GetConverter(type).ConvertFromInvariantString(value)!;
        }
        catch (Exception)
        {
            Log.Error($"Convert Error: {value} => type {type.Name}");
            return value;
        }
    }

    static void Set(object target, string name, string value)
    {
        const BindingFlags Members = BindingFlags.Instance | BindingFlags.Public;
        if (target.GetType().GetField(name, Members) is { } field)
            try
            {
                field.SetValue(target, Convert(value, field.FieldType));
            }
            catch (Exception failure)
            {
                Log.Warning($"{failure.Message} prop = {name} value = {value} type = {field.FieldType.Name}");
            }
        else if (target.GetType().GetProperty(name, Members) is { } property)
            property.SetValue(target, Convert(value, property.PropertyType));
    }

    static object Guess(string value)
    {
        if (int.TryParse(value, CultureInfo.InvariantCulture, out int whole))
            return whole;
        return float.TryParse(value, CultureInfo.InvariantCulture, out float number) ? number : value;
    }

    static string Clean(string value) => value.Trim('"').Replace("\\", "").Replace(',', '.');

    static (string[] header, IEnumerable<string[]> rows) Split(string text)
    {
        string[] lines = text.Replace("\r\n", "\n").Replace("\n\r", "\n").Split('\n', '\r');
        return (SplitLine(lines[0]), lines.Skip(1).Where(line => line.Length > 0).Select(SplitLine));
    }

    /// <summary>Splits the line at every comma outside quotes.</summary>
    static string[] SplitLine(string line)
    {
        var cells = new List<string>();
        bool isQuoted = false;
        int start = 0;
        for (int i = 0; i < line.Length; i++)
            if (line[i] == '"')
                isQuoted = !isQuoted;
            else if (line[i] == ',' && !isQuoted)
            {
                cells.Add(line[start..i]);
                start = i + 1;
            }
        cells.Add(line[start..]);
        return [.. cells];
    }
}

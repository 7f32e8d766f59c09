using System.ComponentModel;
using System.Globalization;
using System.Reflection;

namespace Corvane;

/// <summary>Reads tables of numbers and names that a spreadsheet has exported as CSV. The first line contains the names of the columns.</summary>
/// <remarks>Don't use it for sentences or cells with line breaks. Spreadsheets may write 1.5 as "1,5", so commas become full stops, even in names.</remarks>
public static class CsvReader
{
    /// <summary>Returns each row as a dictionary from column names to values: integers, other numbers or texts.</summary>
    public static List<Dictionary<string, object>> Read(string text)
    {
        var (columns, rows) = Split(text);
        return [.. rows.Select(row => columns.Zip(row.Select(cell => Guess(Clean(cell)))).ToDictionary())];
    }

    /// <summary>Returns an object for each row. The columns set the fields and properties with the same names.</summary>
    /// <remarks>An empty cell repeats the value above it. Columns that are missing at the end of a row aren't set.</remarks>
    /// <param name="constructor">Creates the object for a row. Receives the value of the type column, or null.</param>
    /// <param name="typeField">The name of the column that contains the type of the object, or null.</param>
    /// <exception cref="ArgumentException">A value doesn't fit a property. If it doesn't fit a field, that is only logged.</exception>
    public static List<T> Read<T>(string text, Func<string?, T>? constructor = null, string? typeField = null)
    {
        constructor ??= _ => Activator.CreateInstance<T>();
        var (columns, rows) = Split(text);
        int typeColumn = Array.IndexOf(columns, typeField);
        // The last value of each column, for the empty cells below it.
        string?[] latest = new string?[columns.Length];
        var objects = new List<T>();
        foreach (string[] row in rows)
        {
            for (int i = 0; i < row.Length; i++)
                if (row[i].Length > 0)
                    latest[i] = row[i];
            object target = constructor(typeColumn < 0 ? null : latest[typeColumn])!;
            for (int i = 0; i < row.Length; i++)
                Set(target, columns[i], Clean(latest[i] ?? ""));
            objects.Add((T)target);
        }
        return objects;
    }

    /// <summary>Converts a text to another type. If that isn't possible, logs an error and returns the text itself, which then can't be assigned.</summary>
    public static object Convert(string value, Type type)
    {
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

    /// <summary>Sets the field or the property with the name of a column, if there is one.</summary>
    /// <remarks>If the value doesn't fit, a field stays unchanged, with a warning in the log. A property ends the reading with an exception.</remarks>
    static void Set(object target, string column, string value)
    {
        const BindingFlags members = BindingFlags.Instance | BindingFlags.Public;
        if (target.GetType().GetField(column, members) is { } field)
            TrySetField(target, field, value);
        else if (target.GetType().GetProperty(column, members) is { } property)
            property.SetValue(target, Convert(value, property.PropertyType));
    }

    static void TrySetField(object target, FieldInfo field, string value)
    {
        try
        {
            field.SetValue(target, Convert(value, field.FieldType));
        }
        catch (Exception failure)
        {
            Log.Warning($"{failure.Message} prop = {field.Name} value = {value} type = {field.FieldType.Name}");
        }
    }

    /// <summary>Returns a value as an integer or another number, if it is one, otherwise as a text.</summary>
    static object Guess(string value)
    {
        if (int.TryParse(value, CultureInfo.InvariantCulture, out int whole))
            return whole;
        return float.TryParse(value, CultureInfo.InvariantCulture, out float number) ? number : value;
    }

    /// <summary>Removes the quotes around a value and all backslashes, and replaces commas with full stops.</summary>
    static string Clean(string value) => value.Trim('"').Replace("\\", "").Replace(',', '.');

    /// <summary>Splits a table into the names of its columns and its rows, without empty lines. Cells beyond the last column are ignored.</summary>
    static (string[] columns, IEnumerable<string[]> rows) Split(string text)
    {
        string[] lines = text.Split('\r', '\n');
        string[] columns = SplitLine(lines[0]);
        return (columns, lines.Skip(1).Where(line => line.Length > 0).Select(line => SplitLine(line).Take(columns.Length).ToArray()));
    }

    /// <summary>Splits a line at each comma that isn't inside quotes.</summary>
    static string[] SplitLine(string line)
    {
        // Every second part is inside quotes. Its commas are replaced until the line is split.
        string[] parts = line.Split('"');
        for (int i = 1; i < parts.Length; i += 2)
            parts[i] = parts[i].Replace(',', '\0');
        return [.. string.Join('"', parts).Split(',').Select(cell => cell.Replace('\0', ','))];
    }
}

using System.ComponentModel;
using System.Globalization;
using System.Reflection;

namespace Corvane;

/// <summary>Reads tables of numbers and names that were exported from a spreadsheet as CSV. The first line contains the names of the columns.</summary>
/// <remarks>
/// Don't use it for sentences or cells with line breaks. Depending on the language, spreadsheets write decimal commas, so each comma in a value becomes a
/// full stop. Quotes around values and all backslashes are removed. Rows can be incomplete, and cells beyond the last column are ignored.
/// </remarks>
public static class CsvReader
{
    /// <summary>Returns each row as a dictionary from column names to values: integers, other numbers or texts.</summary>
    public static List<Dictionary<string, object>> Read(string text)
    {
        var (header, rows) = Split(text);
        return [.. rows.Select(row => header.Zip(row).ToDictionary(cell => cell.First, cell => Guess(Clean(cell.Second))))];
    }

    /// <summary>Returns an object for each row. The columns set the fields and properties with the same names.</summary>
    /// <remarks>
    /// An empty cell has the value of the cell above it. If a value doesn't fit a field, this is logged, and the field stays unchanged. If it doesn't fit a
    /// property, the caller gets an exception.
    /// </remarks>
    /// <param name="constructor">Creates the object for a row. Receives the value of the type column, or null.</param>
    /// <param name="typeField">The name of the column that contains the type of the object, or null.</param>
    public static List<T> Read<T>(string text, Func<string?, T>? constructor = null, string? typeField = null)
    {
        var (header, rows) = Split(text);
        int typeColumn = Array.IndexOf(header, typeField);
        string? type = null;
        string[] latest = [.. header.Select(_ => "")];
        var read = new List<T>();
        foreach (string[] row in rows)
        {
            if (row.At(typeColumn) is { Length: > 0 } newType)
                type = newType;
            object target = constructor == null ? Activator.CreateInstance<T>()! : constructor(type)!;
            for (int column = 0; column < row.Length; column++)
            {
                // An empty cell repeats the value above it.
                if (row[column].Length > 0)
                    latest[column] = row[column];
                Set(target, header[column], Clean(latest[column]));
            }
            read.Add((T)target);
        }
        return read;
    }

    /// <summary>Converts a text to another type. If that isn't possible, logs an error and returns the text.</summary>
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

    /// <summary>Sets the field or the property with the name of a column. Does nothing if there is neither.</summary>
    static void Set(object target, string name, string value)
    {
        const BindingFlags members = BindingFlags.Instance | BindingFlags.Public;
        if (target.GetType().GetField(name, members) is { } field)
            SetField(target, field, value);
        else if (target.GetType().GetProperty(name, members) is { } property)
            property.SetValue(target, Convert(value, property.PropertyType));
    }

    /// <summary>Sets a field. If <see cref="Convert"/> has failed and returned the text, this fails, too, and the field stays unchanged.</summary>
    static void SetField(object target, FieldInfo field, string value)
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

    /// <summary>Removes quotes around a value and all backslashes. Replaces commas with full stops, because only numbers contain commas.</summary>
    static string Clean(string value) => value.Trim('"').Replace("\\", "").Replace(',', '.');

    /// <summary>Splits a table into the names of its columns and its rows, without empty lines. No row has more cells than there are columns.</summary>
    static (string[] header, IEnumerable<string[]> rows) Split(string text)
    {
        string[] lines = text.Replace("\r\n", "\n").Replace("\n\r", "\n").Split('\n', '\r');
        string[] header = SplitLine(lines[0]);
        return (header, lines.Skip(1).Where(line => line.Length > 0).Select(line => SplitLine(line).Take(header.Length).ToArray()));
    }

    /// <summary>Splits a line at each comma that isn't inside quotes.</summary>
    static string[] SplitLine(string line)
    {
        var cells = new List<string>();
        int start = 0;
        bool inQuotes = false;
        for (int i = 0; i < line.Length; i++)
            if (line[i] == '"')
                inQuotes = !inQuotes;
            else if (line[i] == ',' && !inQuotes)
            {
                cells.Add(line[start..i]);
                start = i + 1;
            }
        return [.. cells, line[start..]];
    }
}

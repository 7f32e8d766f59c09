using System.Globalization;
using System.Text.Json;

namespace Corvane.Bake.Icons;

/// <summary>A set of icons from an installed package. Its JSON file contains the body of each SVG drawing.</summary>
sealed class IconSet
{
    readonly JsonElement _icons, _aliases;
    readonly int _size;

    public IconSet(string path)
    {
        var root = JsonDocument.Parse(File.ReadAllBytes(path)).RootElement;
        _icons = root.GetProperty("icons");
        _aliases = root.TryGetProperty("aliases", out var aliases) ? aliases : JsonDocument.Parse("{}").RootElement;
        _size = root.GetProperty("width").GetInt32();
    }

    /// <summary>Returns an icon as an SVG drawing that is 128 units wide, or null if the set doesn't contain it.</summary>
    public string? Svg(string name)
    {
        if (_aliases.TryGetProperty(name, out var alias))
            name = alias.GetProperty("parent").GetString()!;
        if (!_icons.TryGetProperty(name, out var icon))
            return null;
        int size = icon.TryGetProperty("width", out var width) ? width.GetInt32() : _size;
        string scale = (128f / size).ToString(CultureInfo.InvariantCulture);
        return $"""
            <svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="0 0 128 128"><g transform="scale({scale})">{icon.GetProperty("body").GetString()}</g></svg>
            """;
    }
}

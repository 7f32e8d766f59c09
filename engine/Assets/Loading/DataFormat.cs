/*
 * Maps the class name in a JSON file to a type found by reflection, and deserializes the file's
 * data into it. The constructor builds the map once, and Read only looks types up in it.
 */
using System.Reflection;
using System.Text.Json;

namespace Engine;

/// <summary>Loads a <see cref="DataAsset"/> from a JSON file that names its class. Only classes in the given assemblies can be named.</summary>
public sealed class DataFormat : AssetFormat
{
    /// <summary>
    /// Data stays raw JSON until Class has decided its type.
    /// </summary>
    sealed record Entry(string Class, JsonElement Data);

    readonly Dictionary<string, Type> _classes;

    public DataFormat(string ending, IEnumerable<Assembly> assemblies) : this(ending, FindClasses(assemblies)) { }

    /// <summary>
    /// The keys lack the namespace, so two data classes with the same simple name make ToDictionary
    /// throw.
    /// </summary>
    DataFormat(string ending, Type[] classes) : base(ending, classes) => _classes = classes.ToDictionary(type => type.Name);

    protected override IReadOnlyList<Asset> Read(AssetFile file, Stream stream)
    {
        var entry = JsonSerializer.Deserialize<Entry>(stream, DataJson.Options) ?? throw new JsonException("The file is empty.");
        var type = _classes.GetValueOrDefault(entry.Class) ?? throw new InvalidDataException($"There is no data class named '{entry.Class}'.");
        var asset = (Asset)entry.Data.Deserialize(type, DataJson.Options)!;
        asset.Name = file.Name;
        return [asset];
    }

    static Type[] FindClasses(IEnumerable<Assembly> assemblies) =>
        [.. assemblies.Distinct().SelectMany(assembly => assembly.GetTypes()).Where(type => !type.IsAbstract && type.IsAssignableTo(typeof(DataAsset)))];
}

/*
 * Parses the JSON on a worker thread, then creates the material and fills in its keywords and
 * values. The shader and textures are requested from App.Assets and awaited, so a material is
 * returned only after they have loaded.
 */
using System.Text.Json;

namespace Engine;

/// <summary>Loads a material from a JSON file that names its shader, the keywords that are on, and its shader values.</summary>
/// <example><c>{ "shader": "shaders/road", "keywords": ["SNOW"], "values": { "_Color": "#FFE9B0", "_Speed": 2, "_MainTex": "textures/road" } }</c></example>
sealed class MaterialFormat() : AssetFormat(".material.json", typeof(Material))
{
    sealed record Entry(string Shader, string[]? Keywords, Dictionary<string, JsonElement>? Values);

    public override bool ReadsOnWorker => false;

    public override async Task<IReadOnlyList<Asset>> LoadAsync(AssetFile file)
    {
        var entry = await Task.Run(() =>
        {
            using var stream = file.Open();
            return JsonSerializer.Deserialize<Entry>(stream, JsonSerializerOptions.Web);
        });
        // Catches both a file that contains just null and an entry without a shader.
        if (entry?.Shader == null)
            throw new InvalidDataException("The file names no shader.");
        // A built-in shader takes precedence over one of the same name in a pack.
        var material = new Material(Shader.BuiltInNamed(entry.Shader) ?? await App.Assets.LoadAsync<Shader>(entry.Shader)) { Name = file.Name };
        foreach (string keyword in entry.Keywords ?? [])
            material.SetKeyword(keyword, true);
        foreach (var (name, value) in entry.Values ?? [])
            await Set(material.Values, name, value);
        return [material];
    }

    /// <summary>
    /// The JSON kind selects the value's type: 2 becomes a float, "#FFE9B0" the color 0xFFE9B0, and
    /// other strings name a bitmap. Four zeros pad an array, so [1, 0.5] becomes (1, 0.5, 0, 0);
    /// elements after the fourth are ignored.
    /// </summary>
    static async Task Set(ShaderValues values, string name, JsonElement value)
    {
        if (value.ValueKind == JsonValueKind.Number)
            values.Set(name, value.GetSingle());
        else if (value.ValueKind == JsonValueKind.Array)
            values.Set(name, new Vector4([.. value.EnumerateArray().Select(part => part.GetSingle()), 0, 0, 0, 0]));
        else if (value.GetString() is ['#', .. var digits])
            values.Set(name, Color.Hex(Convert.ToInt32(digits, 16)));
        else
            values.Set(name, await App.Assets.LoadAsync<Bitmap>(value.GetString()!));
    }
}

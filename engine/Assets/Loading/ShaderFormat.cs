namespace Engine;

/// <summary>Loads a <see cref="Shader"/> from its GLSL source.</summary>
sealed class ShaderFormat() : AssetFormat(".glsl", typeof(Shader))
{
    protected override IReadOnlyList<Asset> Read(AssetFile file, Stream stream)
    {
        using var reader = new StreamReader(stream);
        return [new Shader(file.Name, reader.ReadToEnd())];
    }
}

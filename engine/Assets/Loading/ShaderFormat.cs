namespace Engine;

/// <summary>A shader file holds the source that <see cref="Shader"/> describes.</summary>
sealed class ShaderFormat() : AssetFormat(".glsl", typeof(Shader))
{
    protected override IReadOnlyList<Asset> Read(AssetFile file, Stream stream)
    {
        using var reader = new StreamReader(stream);
        return [new Shader(file.Name, reader.ReadToEnd())];
    }
}

using Engine.Formats;

namespace Engine;

/// <summary>Loads a model with its meshes and movements.</summary>
/// <remarks>Movements have names like <c>horse/walk</c>. If only one part of the model has a mesh, that mesh has the same name as the model.</remarks>
sealed class ModelFormat() : AssetFormat(ModelFile.Ending, typeof(Model), typeof(Mesh), typeof(ModelClip))
{
    protected override IReadOnlyList<Asset> Read(AssetFile file, Stream stream)
    {
        var model = new Model(file.Name, DecodedFiles.Read(stream, ModelFile.Read));
        return [model, .. model.Meshes, .. model.Clips];
    }
}

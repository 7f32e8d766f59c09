using Engine.Formats;

namespace Engine;

/// <summary>A model file gives the model and its movements, called <c>horse/walk</c>. The mesh of a model in one piece has the model's name too.</summary>
sealed class ModelFormat() : AssetFormat(ModelFile.Ending, typeof(Model), typeof(Mesh), typeof(ModelClip))
{
    protected override IReadOnlyList<Asset> Read(AssetFile file, Stream stream)
    {
        var model = new Model(file.Name, ModelFile.Read(stream));
        return [model, .. model.Meshes, .. model.Clips];
    }
}

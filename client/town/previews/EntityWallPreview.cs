using Corvane.Farm;

namespace Corvane.Town;

/// <summary>The wall around a construction site, with its scaffolding, while a scene is edited.</summary>
public sealed class EntityWallPreview : EntityWall
{
    string _lastScaffoldingAsset = "";
    SceneObject? _scaffolding;

    /// <summary>Replaces the scaffolding if it has another model than before.</summary>
    public void UpdateScaffolding() => CreateScaffolding().Forget();

    protected override async Task CreateScaffolding()
    {
        string asset = InstanceData.scaffoldingView.guid;
        if (asset == _lastScaffoldingAsset)
            return;
        _lastScaffoldingAsset = asset;
        var model = asset == "" ? null : await App.Assets.BuildAsync(asset, Object);
        // If another model was requested while this one was loading, this one is destroyed instead of the previous one.
        if (asset == _lastScaffoldingAsset)
            (_scaffolding, model) = (model, _scaffolding);
        model?.Destroy();
    }
}

using Corvane.Farm;

namespace Corvane.Town;

/// <summary>The wall around a construction site while a scene is edited. <see cref="UpdateScaffolding"/> replaces scaffolding whose model changed.</summary>
public sealed class EntityWallPreview : EntityWall
{
    string _lastScaffoldingAsset = "";
    SceneObject? _scaffolding;

    public void UpdateScaffolding() => CreateScaffolding().Forget();

    protected override async Task CreateScaffolding()
    {
        string asset = InstanceData.scaffoldingView.guid;
        if (asset == _lastScaffoldingAsset)
            return;
        _lastScaffoldingAsset = asset;
        var next = asset == "" ? null : await App.Assets.BuildAsync(asset, Object);
        if (asset == _lastScaffoldingAsset)
            (_scaffolding, next) = (next, _scaffolding);
        next?.Destroy();
    }
}

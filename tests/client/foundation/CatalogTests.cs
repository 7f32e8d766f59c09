namespace Corvane.Client.Tests;

public sealed class CatalogTests : IDisposable
{
    readonly StartedGame _game = new();

    public void Dispose() => _game.Dispose();

    sealed class Guide : SingletonBehaviour<Guide>;

    [Fact]
    public void SingleDataIsFoundByItsClass()
    {
        Assert.Same(GlobalContent.instance, GlobalContent.instance);
        Assert.Equal(new Vector3(30, 0, 0), GlobalContent.instance!.worldUIRotation);
        Assert.Contains("'Singletons/Nothing'", Assert.Throws<KeyNotFoundException>(() => Catalog.Load<SoundClip>("Singletons/Nothing")).Message);
    }

    [Fact]
    public void ANewSingleComponentTakesTheOldOnesPlace()
    {
        var before = App.Scenes.Persistent.Add(new Guide());
        before.DestroyObject();
        var after = App.Scenes.Persistent.Add(new Guide());
        _game.App.Frames();
        Assert.Same(after, Guide.Instance);
        after.DestroyObject();
        Assert.Null(Guide.Instance);
    }

    [Fact]
    public void ACollectionIsLoadedAtOnce()
    {
        AssetReference wheat = new Icon { guid = "wheat" };
        var mill = new AssetReferenceGameObject { guid = "bakery" };
        var cache = _game.App.Await(AssetCollectionCache.Load([wheat, new Icon { guid = "wheat" }, null, new Icon(), mill]));
        Assert.Equal("wheat", cache.Get<Sprite>(wheat)!.Name);
        Assert.Throws<InvalidCastException>(() => cache.Get<SoundClip>(wheat));
        Assert.Null(cache[new Icon { guid = "corn" }]);

        var place = App.Scenes.Persistent.Add(new SceneObject());
        Assert.Same(place, _game.App.Await(cache.Instantiate(mill, place))!.Parent);
        place.Destroy();
        Assert.Null(_game.App.Await(cache.Instantiate(mill, place)));
        Assert.Null(_game.App.Await(cache.Instantiate(new AssetReferenceGameObject { guid = "barn" })));
    }
}

/*
 * Checks how content and shared objects are found: singletons by their type, assets by their key
 * or reference. The collection test loads a cache once, then reads and instantiates from it, so
 * only references in the loaded list give a result.
 */
namespace Corvane.Client.Tests;

public sealed class CatalogTests : GameTests
{
    sealed class Guide : SingletonBehaviour<Guide>;

    [Fact]
    public void SingletonDataIsFoundByItsType()
    {
        Assert.Same(GlobalContent.instance, GlobalContent.instance);
        Assert.Equal(new Vector3(30, 0, 0), GlobalContent.instance!.worldUIRotation);
        Assert.Contains("'Singletons/Nothing'", Assert.Throws<KeyNotFoundException>(() => Catalog.Load<SoundClip>("Singletons/Nothing")).Message);
    }

    [Fact]
    public void NewSingletonReplacesADestroyedOne()
    {
        var before = Engine.App.Scenes.Persistent.Add(new Guide());
        before.DestroyObject();
        var after = Engine.App.Scenes.Persistent.Add(new Guide());
        // A frame passes before the check, so a late clean-up of the first Guide would show if it
        // cleared the new Instance.
        Game.App.Frames();
        Assert.Same(after, Guide.Instance);
        after.DestroyObject();
        Assert.Null(Guide.Instance);
    }

    [Fact]
    public void AssetCollectionIsLoadedCompletely()
    {
        AssetReference wheat = new Icon { guid = "wheat" };
        var mill = new AssetReferenceGameObject { guid = "bakery" };
        // The list may repeat an asset, and may contain null or a reference without a guid.
        var cache = Game.App.Await(AssetCollectionCache.Load([wheat, new Icon { guid = "wheat" }, null, new Icon(), mill]));
        Assert.Equal("wheat", cache.Get<Sprite>(wheat)!.Name);
        Assert.Throws<InvalidCastException>(() => cache.Get<SoundClip>(wheat));
        // An asset that wasn't in the list gives null, but a loaded asset of the wrong type
        // throws.
        Assert.Null(cache[new Icon { guid = "corn" }]);

        var container = Engine.App.Scenes.Persistent.Add(new SceneObject());
        Assert.Same(container, Game.App.Await(cache.Instantiate(mill, container))!.Parent);
        container.Destroy();
        // A destroyed parent gives null instead of an object without a parent.
        Assert.Null(Game.App.Await(cache.Instantiate(mill, container)));
        Assert.Null(Game.App.Await(cache.Instantiate(new AssetReferenceGameObject { guid = "barn" })));
    }
}

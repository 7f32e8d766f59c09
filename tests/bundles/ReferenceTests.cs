/*
 * Checks how typed asset references load, instantiate and treat a missing guid. The constructor
 * builds a game with a single note, "a"; the objects to instantiate come from the Hall templates
 * instead of a bundle.
 */
namespace Corvane.Bundles.Tests;

public sealed class ReferenceTests : IDisposable
{
    readonly TestGame _game;

    public ReferenceTests()
    {
        var build = new TestBuild();
        build.Add("letters", "a");
        _game = new(build);
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void InstantiatedObjectsGetTheirParentAndPosition()
    {
        var reference = new AssetReferenceGameObject { guid = "Hall" };
        var scene = App.Scenes.Create("Town");
        var parent = scene.Add(new SceneObject { Position = new(1, 0, 0) });
        // Without a parent, the object goes into the scene that was created above.
        var alone = _game.App.Await(reference.InstantiateAsync())!;
        // The position is given in world space. The parent stands at x = 1, so x = 5 becomes the
        // local position 4.
        var child = _game.App.Await(reference.InstantiateAsync(new Vector3(5, 0, 0), Quaternion.Identity, parent))!;
        Assert.Equal((scene, null), (alone.Scene, alone.Parent));
        Assert.Equal((parent, new Vector3(4, 0, 0)), (child.Parent, child.Position));
        Assert.NotNull(child.Get<Hall>());

        // The parent is destroyed before the object is loaded, so the result is null.
        var late = new AssetReferenceGameObject { guid = "LateHall" }.InstantiateAsync(parent);
        parent.Destroy();
        Assert.Null(_game.App.Await(late));
    }

    [Fact]
    public void EmptyReferenceLoadsNothing()
    {
        // An empty reference is allowed where an asset is optional: loading gives null and no
        // bytes remain. Loading a scene or instantiating an object needs a guid and throws.
        Assert.Null(_game.App.Await(new AssetReferenceSprite().Load()));
        Assert.Null(new Icon().GetIconSprite());
        Assert.Equal(0, new AssetReferenceSprite().loadingBytesRemaining);
        Assert.Throws<NullReferenceException>(() => _game.App.Await(new AssetReferenceScene().LoadScene(SceneMode.Additive)));
        Assert.Throws<NullReferenceException>(() => _game.App.Await(new AssetReferenceGameObject().InstantiateAsync()));
    }

    [Fact]
    public void ReferenceLoadsOnlyAssetsOfItsType()
    {
        // The variable has the base type, so LoadObject must take the asset type from the derived
        // reference. A note counts as a scriptable object but not as a texture, which gives null.
        AssetReference reference = new AssetReferenceScriptableObject { guid = "a" };
        Assert.Equal("a", Assert.IsType<Note>(_game.App.Await(reference.LoadObject())).text);
        Assert.Null(_game.App.Await(new AssetReferenceTexture { guid = "a" }.LoadObject()));
    }
}

/*
 * Places overlapping squares and reads single points of the picture to see which square ended up
 * on top. Transparent squares come from AddGlass, and each test expects a farther one to win
 * because of its layer, its order or its camera.
 */
namespace Engine.Tests.Drawing;

public sealed class DrawingOrderTests : IDisposable
{
    /// <summary>
    /// Being static, the layer is defined once, although each test has its own instance of the
    /// class.
    /// </summary>
    static readonly SortingLayer Above = SortingLayer.Define("Drawing order test", 5);
    static readonly Shader Glass = new("Glass", "#pragma blend alpha\nvec4 Paint(Point p) { return p.color; }");

    readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void TransparentObjectsAreSortedByLayerOrderAndDistance()
    {
        // Order and layer count more than distance: each of these objects covers the previous one, although it is farther from the camera.
        AddGlass(Stage.Red, z: 0);
        AddGlass(Stage.Green, z: 1).SortingOrder = 1;
        Assert.Equal(Stage.Green, _stage.At(0, 0));
        AddGlass(Stage.Blue, z: 2).SortingLayer = Above;
        Assert.Equal(Stage.Blue, _stage.At(0, 0));

        // Layer and order now equal those of the blue square, so distance decides: 1.5 is nearer
        // than 2.
        AddGlass(Stage.Green, z: 1.5f).SortingLayer = Above;
        Assert.Equal(Stage.Green, _stage.At(0, 0));
    }

    [Fact]
    public void RenderGroupShiftsTheOrderOfItsDescendants()
    {
        AddGlass(Stage.Red, z: 0);
        var group = _stage.Scene.Add(new RenderGroup { SortingOffset = 1 });
        // The child's own order is 0, and the offset of the group lifts it to 1, above the nearer
        // red square.
        group.Object.AddChild(AddGlass(Stage.Green, z: 1));
        Assert.Equal(Stage.Green, _stage.At(0, 0));
    }

    [Fact]
    public void LaterCamerasDrawOverEarlierOnesAndEachSeesItsLayers()
    {
        var layer = Layer.Named("Second camera");
        _stage.Camera.Layers = ~(LayerMask)layer;
        _stage.Add(Stage.Square(), Stage.Red, default);
        // The squares overlap from x = 0 to .5, and green is farther away. It still wins at .3
        // because the second camera draws later and ignores the depth left by the first.
        _stage.Add(Stage.Square(), Stage.Green, new(.5f, 0, 5)).Object.Layer = layer;
        _stage.Scene.Add(new Camera { Order = 1, Layers = layer, Orthographic = true, Size = 3, Object = { Position = new(0, 0, -10) } });
        Assert.Equal((Stage.Red, Stage.Green), (_stage.At(-.3f, 0), _stage.At(.3f, 0)));
    }

    MeshRenderer AddGlass(Color color, float z)
    {
        var material = new Material(Glass);
        material.Values.Set("_Color", color);
        return _stage.Scene.Add(new MeshRenderer { Mesh = Stage.Square(), Material = material, Object = { Position = new(0, 0, z) } });
    }
}

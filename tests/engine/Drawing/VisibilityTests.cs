/*
 * Checks what areas and renderers report about being in view, after objects are moved, shrunk or
 * put on another layer and frames have run. The stage shows 4 units to each side of the origin and
 * 3 units up and down, and the positions in the tests depend on this.
 */
namespace Engine.Tests.Drawing;

public sealed class VisibilityTests : IDisposable
{
    readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void VisibilityAreaReportsItsFirstStateAndEachChange()
    {
        List<bool> told = [];
        var area = _stage.Scene.Add(new VisibilityArea { Radius = 1, Changed = told.Add, Object = { Position = new(20, 0, 0) } });
        _stage.Frames(2);
        area.Object.Position = new(4.5f, 0, 0); // The edge of the area reaches into the view.
        _stage.Frames(2);
        // With a radius of 1, the area now starts at 4.5, beyond the edge of the view at 4.
        // Before, it started at 3.5.
        area.Object.Position = new(5.5f, 0, 0);
        _stage.Frames(2);
        Assert.Equal([false, true, false], told);

        // Enabling the area again makes it report its state anew, even though that is still false.
        area.Enabled = false;
        area.Enabled = true;
        _stage.Frames();
        Assert.Equal([false, true, false, false], told);
    }

    [Fact]
    public void RenderersKnowWhetherTheyWereDrawn()
    {
        var seen = _stage.Add(Stage.Square(), Stage.Red, default);
        var beside = _stage.Add(Stage.Square(), Stage.Red, new(10, 0, 0));
        var hidden = _stage.Add(Stage.Square(), Stage.Red, default);
        _stage.Camera.Layers = LayerMask.Of(Layer.Default);
        hidden.Object.Layer = Layer.Named("Nobody looks");
        _stage.Frames();
        Assert.Equal((true, false, false), (seen.IsVisible, beside.IsVisible, hidden.IsVisible));
    }

    /// <summary>The object still counts as visible. Otherwise the animation that has made it so small would stop and never enlarge it again.</summary>
    [Fact]
    public void TinyObjectIsNotDrawnButCountsAsVisible()
    {
        var smoke = _stage.Add(Stage.Square(), Stage.Red, default);
        _stage.Frames();
        int draws = _stage.LastFrame.Draws;
        // At ten pixels per unit, the square is now a hundredth of a pixel wide.
        smoke.Object.Scale = new(.001f);
        _stage.Frames(2);
        Assert.Equal((draws - 1, true), (_stage.LastFrame.Draws, smoke.IsVisible));
    }
}

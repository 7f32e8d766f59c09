/*
 * Sets shader values on one large square and compares points of the picture before and after. The
 * values belong to the renderer and stay set between pictures, so the steps within a test build on
 * each other. Where shading affects the result, the tests compare ranges or differences instead of
 * exact colours.
 */
namespace Engine.Tests.Drawing;

/// <summary>Checks the special effects of the shader that models use by default.</summary>
public sealed class ModelShaderTests : IDisposable
{
    readonly Stage _stage = new();
    readonly MeshRenderer _square;

    /// <summary>
    /// The square reaches from -2 to 2 on both axes, so the points near the centre lie well inside
    /// it.
    /// </summary>
    public ModelShaderTests() => _square = _stage.Scene.Add(new MeshRenderer { Mesh = Stage.Square(4) });

    public void Dispose() => _stage.Dispose();

    /// <summary>Only the part in front of the clipping plane is visible: with a threshold of 100 the whole model, with -100 nothing.</summary>
    [Theory]
    [InlineData(0, false, true)]
    [InlineData(1, true, true)]
    [InlineData(100, true, true)]
    [InlineData(-100, false, false)]
    public void PlaneHidesThePartOfTheModelBehindIt(float threshold, bool showsLeft, bool showsRight)
    {
        _square.Values.Set("_PlaneNormal", new Vector4(1, 0, 0, 0));
        _square.Values.Set("_PlanePoint", new Vector4(0, 0, 0, 0));
        // The points at x = -.5 and .5 have these same values as distances from the plane. A point
        // shows if its distance is above the negative threshold: with 1, -.5 is above -1, but with
        // 0 it is hidden.
        _square.Values.Set("_ClipThreshold", threshold);
        Assert.Equal((showsLeft, showsRight), (_stage.At(-.5f, 0) != Color.Black, _stage.At(.5f, 0) != Color.Black));
    }

    [Fact]
    public void BlinkColorAndSaturationChangeTheColorOfAModel()
    {
        _square.Values.Set("_Color", Stage.Red);
        _square.Values.Set("_BlinkColor", Stage.Blue);
        Assert.Equal(Stage.Blue, _stage.At(0, 0));
        _square.Values.Remove("_BlinkColor");
        Assert.True(_stage.At(0, 0) is { R: > .5f, G: < .2f });
        _square.Values.Set("_Saturation", 0);
        var gray = _stage.At(0, 0);
        Assert.InRange(gray.R - gray.G, -.1f, .1f);
    }

    [Fact]
    public void HazeLightensTheColorOfAModel()
    {
        _square.Values.Set("_Color", new Color(.5f, 0, 0));
        var clear = _stage.At(0, 0);
        // The haze must show although its alpha is 0. Green starts at 0 and so has more room to
        // rise than red, hence the larger margin.
        _square.Values.Set("_SecondaryColor", new Color(.5f, .5f, .5f, 0));
        var hazy = _stage.At(0, 0);
        Assert.True(hazy.R > clear.R + .1f && hazy.G > clear.G + .2f, $"{clear} {hazy}");
    }

    /// <summary>Most models have no lamp nearby, and must not compute its light.</summary>
    [Fact]
    public void LampLightsOnlyModelsThatKnowItsPosition()
    {
        _square.Values.Set("_Color", new Color(.3f, .3f, .3f));
        var dark = _stage.At(0, 0);
        // Intensity without a position must leave the colour exactly as it was.
        _square.Values.Set("_LightIntensity", 2);
        Assert.Equal(dark, _stage.At(0, 0));
        // The lamp sits just in front of the square, on the side of the camera.
        _square.Values.Set("_LightPosition", new Vector4(0, 0, -.1f, 0));
        Assert.True(_stage.At(0, 0).R > dark.R + .2f);
    }

    [Fact]
    public void WindMovesOnlyTheUpperPartOfAModel()
    {
        // At x = 2.5 the point is half a unit beyond the right edge, so it has colour only if wind
        // pushed the model there.
        bool IsWide(float height) => _stage.At(2.5f, height) != Color.Black;
        Assert.False(IsWide(1.8f));
        _square.Values.Set("_Sway", new Vector4(1, -2, 0, 0));
        Assert.True(IsWide(1.8f));
        Assert.False(IsWide(-1.8f));
    }
}

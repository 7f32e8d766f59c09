/*
 * Checks curves and gradients by sampling them at their keys, between them and beyond their ends.
 */
namespace Engine.Tests;

public sealed class CurveTests
{
    [Fact]
    public void CurveMeetsItsKeysAndNeverExceedsThem()
    {
        var curve = new Curve((0, 0), (1, 2), (3, 2), (4, -1));
        Assert.Equal([0, 2, 2, -1], new[] { 0f, 1, 3, 4 }.Select(curve.At));
        for (float time = -1; time < 5; time += .05f)
            Assert.InRange(curve.At(time), -1, 2);
        Assert.Equal(2, curve.At(2), 5);
    }

    [Fact]
    public void ALoopingCurveStartsAgain()
    {
        var curve = new Curve((0, 0), (2, 1)) { Loops = true };
        // The curve repeats every 2 seconds: 4.5 - 2 * 2 = .5, and below, -.5 + 2 = 1.5.
        Assert.Equal(curve.At(.5f), curve.At(4.5f), 5);
        Assert.Equal(curve.At(1.5f), curve.At(-.5f), 5);
    }

    [Fact]
    public void AGradientBlendsBetweenItsColours()
    {
        var gradient = new Gradient((.25f, Color.Black), (.75f, Color.White));
        // Times 0 and 1 lie outside the keys and give the nearest colour.
        Assert.Equal((Color.Black, new Color(.5f, .5f, .5f), Color.White), (gradient.At(0), gradient.At(.5f), gradient.At(1)));
    }
}

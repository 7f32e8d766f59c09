namespace Corvane.Client.Tests;

public sealed class GrownCropTests
{
    /// <summary>The crop swells twice and then bounces once. Each of these movements takes a second, with the greatest height in its middle.</summary>
    /// <param name="time">The time since the start of the animation, in seconds.</param>
    /// <param name="stretch">How much taller the crop is at this time, as a fraction of its height.</param>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(.5f, .1f)]
    [InlineData(2, 0)]
    [InlineData(2.5f, .2f)]
    public void RipeCropsSwellAndThenBounce(float time, float stretch)
    {
        var crop = new GrownCropAnimation
        {
            LowCycleSpeed = MathF.PI,
            LowCycles = 2,
            HighCycleSpeed = 2,
            HighCycles = 1,
            Stretch = .2f,
            LowCycleStretchModifier = .5f
        };
        Assert.Equal(3, crop.LoopTime, 3);
        Assert.Equal(stretch, crop.StretchAt(time), 3);
    }
}

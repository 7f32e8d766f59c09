namespace Corvane.Client.Tests;

public sealed class ShortPathTests
{
    /// <summary>If only the scooter's way back must be shorter, the way there gets exactly the time that it takes.</summary>
    [Fact]
    public void ScooterDrivesTheWholePathIfThereIsJustEnoughTime()
    {
        const float Speed = 2.3f;
        var random = new Random(3);
        for (int i = 0; i < 100; i++)
        {
            Vector3[] path = [.. Enumerable.Range(0, 60).Select(_ => new Vector3(random.NextSingle(), 0, random.NextSingle()))];
            float justEnough = Utils.GetMoveDuration(path, Speed);
            Assert.Equal(path, new ShortPath(path, Speed, justEnough).StartPath);
        }
    }
}

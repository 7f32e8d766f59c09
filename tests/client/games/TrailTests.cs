namespace Corvane.Client.Tests;

/// <summary>Tests the trail of flags behind the plane of a race.</summary>
public sealed class TrailTests : IDisposable
{
    readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    /// <summary>A plane can collect the next flag while the previous one is still flying to the end of the trail.</summary>
    [Fact]
    public void FlagsGlideToTheirPlacesEvenIfTheyFollowQuickly()
    {
        var trail = _stage.Show(new TrailView(new RaceCourse()));
        var flags = trail.Object.Children.Skip(1).ToArray();
        trail.Place(default, isFull: false);
        for (int frame = 0; frame < 120; frame++)
        {
            if (frame % 6 == 0)
                trail.AddFlag();
            var before = flags.Take(trail.Count).Select(flag => flag.Position).ToArray();
            trail.Follow(default, 1 / 60f);
            // A flag needs a moment until it hangs on the trail for the first time.
            foreach (var (flag, position) in flags.Zip(before).Where(flag => flag.Second != default))
                Assert.InRange(Vector3.Distance(flag.Position, position), 0, .6f);
        }
    }
}

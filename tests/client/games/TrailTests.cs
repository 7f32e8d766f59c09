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
        // A little more than the width of a flag.
        const float mostPerFrame = .6f;
        var trail = _stage.Show(new TrailView(new RaceCourse()));
        var flags = trail.Object.AllBelow<MeshRenderer>(inactive: true).ToArray().Select(flag => flag.Object).ToArray();
        trail.Place(default, isFull: false);
        for (int frame = 0; frame < 120; frame++)
        {
            if (frame % 6 == 0)
                trail.AddFlag();
            var before = flags.Select(flag => flag.Position).ToArray();
            trail.Follow(default, seconds: 1 / 60f);
            for (int i = 0; i < trail.Count; i++)
            {
                // A new flag is still at the origin. It appears on the trail at once.
                bool isNew = before[i] == default;
                if (!isNew)
                    Assert.InRange(Vector3.Distance(flags[i].Position, before[i]), 0, mostPerFrame);
            }
        }
    }
}

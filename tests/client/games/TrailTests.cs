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
        // The plane collects ten flags per second, and more than the trail has room for. A flag needs about a third of a second to reach its place.
        const int frames = 120, framesPerFlag = 6;
        // In world units, a little more than the width of a flag. A larger movement would look like a jump.
        const float mostPerFrame = .6f;
        var trail = _stage.Show(new TrailView(new RaceCourse()));
        SceneObject[] flags = [.. trail.Object.AllBelow<MeshRenderer>(inactive: true).ToArray().Select(flag => flag.Object)];
        trail.Place(default, isFull: false);
        for (int frame = 0; frame < frames; frame++)
        {
            // A new flag appears on the trail at once, so only the earlier ones are checked.
            int earlierFlags = trail.Count;
            if (frame % framesPerFlag == 0)
                trail.AddFlag();
            Vector3[] before = [.. flags.Select(flag => flag.Position)];
            trail.Follow(default, seconds: 1 / 60f);
            for (int i = 0; i < earlierFlags; i++)
                Assert.InRange(Vector3.Distance(flags[i].Position, before[i]), 0, mostPerFrame);
        }
        Assert.Equal(flags.Length, trail.Count);
        // Flags are smaller until they have arrived.
        Assert.All(flags, flag => Assert.Equal(Vector3.One, flag.Scale));
    }
}

/*
 * Checks animations of the world that depend on time: hopping rabbits, boats, ripe crops and
 * animal models made of parts. Tests that need a scene add their component to one named Test,
 * advance the app and then look at positions, active flags or finished tasks. The crop and
 * blending tests instead ask for the state at a given time. xUnit creates a new instance of the
 * class for each test case, so no case sees the app of another.
 */
using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class WildlifeTests : IDisposable
{
    readonly TestApp _app = TestApp.Start(new());

    public void Dispose() => _app.Dispose();

    /// <summary>Each rabbit hops to the neighbouring point with the fewest rabbits. The total number of rabbits must stay the same.</summary>
    [Fact]
    public void RabbitsHopAndRest()
    {
        Vector3[] positions = [new(0, 0, 0), new(1, 0, 0), new(0, 0, 1)];
        var rabbits = new RabbitJumpAnimation { rabbitPrefab = _ => new("rabbit"), count = 5, points = positions, pairs = [new(0, 1), new(1, 2), new(2, 0)] };
        App.Scenes.Create("Test").Add(rabbits);
        var moved = new HashSet<SceneObject>();
        var before = rabbits.Children.Select(rabbit => rabbit.Position).ToArray();
        bool hasRested = false;
        for (int i = 0; i < 100; i++)
        {
            _app.Advance(.1f);
            // A hop has to lower the weight of one point and raise that of another together.
            // Checking the sum after each step also catches a rabbit that is missing or counted
            // twice for just a moment.
            Assert.Equal(5, rabbits.PointsWeight.Sum());
            Assert.All(rabbits.PointsWeight, weight => Assert.InRange(weight, 0, 5));
            int resting = 0;
            for (int rabbit = 0; rabbit < before.Length; rabbit++)
            {
                var at = rabbits.Children[rabbit].Position;
                // The points are at most 1 away from the origin. The limit of 1.2 leaves some room
                // for the height of a hop, but not for a rabbit that leaves the triangle.
                Assert.InRange(at.Length(), 0, 1.2f);
                if (at != before[rabbit])
                    moved.Add(rabbits.Children[rabbit]);
                else
                    resting++;
                before[rabbit] = at;
            }
            hasRested |= resting > 0;
        }
        Assert.Equal((5, true), (moved.Count, hasRested));
    }

    /// <summary>The first boat crosses the water and disappears. After a pause, the second one comes from the other side.</summary>
    [Fact]
    public void BoatsCrossTheWaterOneAfterAnother()
    {
        SceneObject first = new("first"), second = new("second");
        var animator = new DirectionalBezierAnimator
        {
            points = [new(-1, 0, 0), new(0, 0, 0), new(1, 0, 0), new(3, 0, 0), new(4, 0, 0), new(5, 0, 0)],
            speed = [2, 2],
            movingObject = [first, second],
            cycleDelay = 2,
            Children = [first, second],
        };
        App.Scenes.Create("Test").Add(animator);
        // The expected values fit a path from x = 0 to x = 4. At speed 2, a boat is in the middle
        // after 1 second and arrives after 2, so both boats are hidden at 2.5. The pause of 2
        // seconds ends at 4.
        _app.Advance(1);
        Assert.Equal((true, false), (first.Active, second.Active));
        Assert.Equal(2, first.Position.X, .2f);
        _app.Advance(1.5f);
        Assert.Equal((false, false), (first.Active, second.Active));
        _app.Advance(2);
        Assert.Equal((false, true), (first.Active, second.Active));
        // At 4.5 seconds the second boat has travelled for half a second. It is still in the half
        // near x = 4, which shows that it started from the far end.
        Assert.InRange(second.Position.X, 2, 4);
        _app.Advance(4);
        Assert.True(first.Active);
    }

    /// <summary>
    /// The low cycles fill the first 2 seconds and the high cycle the third. At .5 the stretch is
    /// reduced by the modifier, .2 * .5 = .1, while at 2.5 it reaches the full .2. At 2, where the
    /// two phases meet, it is 0, so the crop doesn't jump.
    /// </summary>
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

    /// <summary>While a random animation plays, it replaces the other animations of its group. All of them fade in and out.</summary>
    [Fact]
    public void RandomAnimationsBlendWithTheOthers()
    {
        static ModelClip Clip(string name, float seconds) => new(name, new(name, seconds, true, [], []));
        var player = new ClipPlayer();
        FBXPlayable.AnimationPart calm = new() { clips = [Clip("cow@stand", 4)] },
            tail = new() { clips = [Clip("cow@tail", 4)] },
            nod = new() { clips = [Clip("nod@stand", 2)] };
        // With equal limits, the pause between random animations is exactly 3 seconds, so the
        // weights below can be predicted.
        var state = new FBXPlayable.State("default") { minPeriod = 3, maxPeriod = 3 };
        FBXPlayable.Movement Move(FBXPlayable.AnimationPart part, FBXPlayable.AnimationType type = default) => new(player, new(0, type), part);
        var mix = new FBXPlayableBehaviour(player, state, [Move(calm), Move(tail), Move(nod, FBXPlayable.AnimationType.Random)], new(1));
        float now = 0;
        mix.Start(() => now, speed: 1);
        // Sets the clock and lets the player update its weights, as it does before a pose. The
        // calls share one mix, so their order matters. The result lists calm, tail and nod.
        float[] Weights(float time)
        {
            now = time;
            player.BeforePose!();
            return [.. player.Playing.Select(clip => MathF.Round(clip.Weight, 3))];
        }
        Assert.Equal([1, 1, 0], Weights(0));
        // A fade takes half a second, so calm and nod are both at half weight after .25 seconds.
        // The tail keeps its full weight, because its clip name ends in another word after the @
        // than those of the other two.
        Assert.Equal([.5f, 1, .5f], Weights(.25f));
        Assert.Equal([0, 1, 1], Weights(1));
        Assert.Equal([.5f, 1, .5f], Weights(2.25f));
        Assert.Equal([1, 1, 0], Weights(4));
        // After a pause, at 5.6 seconds, the next random animation begins to fade in.
        Assert.Equal([1, 1, 0], Weights(5.6f));
        Assert.Equal([0, 1, 1], Weights(6.2f));
    }

    /// <summary>
    /// Both parts move the same rig, with clips of 2 and 3 seconds. The state must not end with the
    /// shorter clip, and although 6.9 seconds are enough for the longer one to run twice, done may
    /// run just once.
    /// </summary>
    [Fact]
    public void StateOfAModelWithPartsEndsOnceWithItsLongestClip()
    {
        var cow = new SceneObject("cow") { Components = [new FakeModel()] };
        var animation = new FBXPlayable
        {
            parts = [new() { rig = cow, clips = [new Clip<FakeModel>(2)] }, new() { rig = cow, clips = [new Clip<FakeModel>(3)] }],
            states = [new("default", new(0), new((FBXPlayable.AnimationPartId)1)), new("away")],
            Children = [cow]
        };
        App.Scenes.Create("Test").Add(animation);
        int ends = 0;
        animation.Play("default", done: () => ends++);
        var end = animation.WaitForEnd();
        _app.Advance(2.9f);
        Assert.Equal((0, false), (ends, end.IsCompleted));
        _app.Advance(4);
        Assert.Equal((1, true), (ends, end.IsCompleted));

        animation.Play("away");
        animation.Play("default", done: () => ends++);
        end = animation.WaitForEnd();
        // Switching to another state interrupts this one. Its done callback is not called, so ends
        // stays 1, but the waiting task must still complete or its caller would hang. The state
        // away names no parts, so the cow is hidden.
        animation.Play("away");
        Assert.Equal((1, true, false), (ends, end.IsCompleted, cow.Active));
    }

    [Fact]
    public void PartsOfTheSameOriginalAreOneObject()
    {
        // Delegates made from the same static method are equal, which lets the first two parts be
        // recognised as one original. The lambda for the hen is a different delegate.
        static SceneObject Cow() => new("cow");
        var herd = new FBXPlayable { parts = [new() { original = Cow }, new() { original = Cow }, new() { original = () => new("hen") }] };
        App.Scenes.Create("Test").Add(herd);
        Assert.Equal(["cow/t", "hen/t"], herd.Children.Select(animal => animal.Name));
    }
}

using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests the states of models that consist of several parts with their own animations.</summary>
public sealed class FBXPlayableTests : IDisposable
{
    readonly TestApp _app = TestApp.Start(new() { Draws = false });

    public void Dispose() => _app.Dispose();

    /// <summary>A cow stands and moves its tail. From time to time it nods, which replaces standing, because both clips move the same part.</summary>
    [Fact]
    public void RandomAnimationsBlendWithTheOthers()
    {
        var player = new ClipPlayer();
        var state = new FBXPlayable.State("default") { minPeriod = 3, maxPeriod = 3 };
        var mix = new FBXPlayableBehaviour(player, state,
            [
                // What a clip moves is the end of its name, after the "@".
                Move("cow@stand", seconds: 4, FBXPlayable.AnimationType.Loop),
                Move("cow@tail", seconds: 4, FBXPlayable.AnimationType.Loop),
                Move("nod@stand", seconds: 2, FBXPlayable.AnimationType.Random)
            ],
            new Random(1));
        float now = 0;
        mix.Start(() => now, speed: 1);

        // The nod begins immediately. It takes half a second to fade in, and after its end another half to fade out.
        AssertWeights(at: 0, stand: 1, tail: 1, nod: 0);
        AssertWeights(at: .25f, stand: .5f, tail: 1, nod: .5f);
        AssertWeights(at: 1, stand: 0, tail: 1, nod: 1);
        AssertWeights(at: 2.25f, stand: .5f, tail: 1, nod: .5f);
        AssertWeights(at: 4, stand: 1, tail: 1, nod: 0);
        // The next nod begins in the first frame after the pause of three seconds.
        AssertWeights(at: 5.6f, stand: 1, tail: 1, nod: 0);
        AssertWeights(at: 6.2f, stand: 0, tail: 1, nod: 1);

        FBXPlayable.Movement Move(string clip, float seconds, FBXPlayable.AnimationType type) =>
            new(player, new(0, type), new() { clips = [new ModelClip(clip, new(clip, seconds, true, [], []))] });

        void AssertWeights(float at, float stand, float tail, float nod)
        {
            now = at;
            player.BeforePose!();
            Assert.Equal([stand, tail, nod], player.Playing.Select(clip => MathF.Round(clip.Weight, 3)));
        }
    }

    [Fact]
    public void StateOfAModelWithPartsEndsOnceWithItsLongestClip()
    {
        var cow = CreateCow();
        int ends = 0;
        cow.Play("default", done: () => ends++);
        var end = cow.WaitForEnd();
        _app.Advance(2.9f);
        Assert.Equal((0, false), (ends, end.IsCompleted));
        _app.Advance(4);
        Assert.Equal((1, true), (ends, end.IsCompleted));
    }

    [Fact]
    public void InterruptedStateEndsTheWaitButDoesntCallBack()
    {
        var cow = CreateCow();
        int ends = 0;
        cow.Play("default", done: () => ends++);
        var end = cow.WaitForEnd();
        cow.Play("away");
        Assert.Equal((0, true), (ends, end.IsCompleted));
        Assert.False(cow.Children[0].Active);
    }

    [Fact]
    public void PartsOfTheSameOriginalAreOneObject()
    {
        static SceneObject Cow() => new("cow");
        static SceneObject Hen() => new("hen");
        var herd = new FBXPlayable { parts = [new() { original = Cow }, new() { original = Cow }, new() { original = Hen }] };
        App.Scenes.Create("Test").Add(herd);
        // The suffix marks objects that the model itself has created.
        Assert.Equal(["cow/t", "hen/t"], herd.Children.Select(animal => animal.Name));
    }

    /// <summary>Creates a cow with two clips, of two and three seconds. Both play in the state "default". In the state "away", the cow is hidden.</summary>
    static FBXPlayable CreateCow()
    {
        var body = new SceneObject("cow") { Components = [new FakeModel()] };
        const FBXPlayable.AnimationPartId Short = 0, Long = (FBXPlayable.AnimationPartId)1;
        var cow = new FBXPlayable
        {
            parts = [new() { rig = body, clips = [new Clip<FakeModel>(2)] }, new() { rig = body, clips = [new Clip<FakeModel>(3)] }],
            states = [new("default", new(Short), new(Long)), new("away")],
            Children = [body]
        };
        App.Scenes.Create("Test").Add(cow);
        return cow;
    }
}

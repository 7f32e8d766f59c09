/*
 * Builds five small scenes, each with a model that one component keeps in motion, and wraps each
 * in an Exhibit with a title and a description. Create starts all five builders together, and its
 * task ends when the last of them has finished. Each builder places its model first, because the
 * component or its clips are then attached to that model or to a parent object around it. Only the
 * hens need a helper, Tell, which turns events in their clips into calls on their component.
 */
namespace Corvane.Gallery;

/// <summary>Presents components that play movements automatically, with enough variation to look natural.</summary>
static class MovementExhibits
{
    /// <summary>
    /// The results keep the order of these calls, whichever finishes first. If one builder throws,
    /// the whole task fails.
    /// </summary>
    public static Task<Exhibit[]> Create() => Task.WhenAll(Mixed(), Varied(), Idling(), NowAndThen(), Mirrored());

    static async Task<Exhibit> Mixed()
    {
        var meadow = new Diorama(2, .6f);
        var cow = await meadow.PlaceModel("cow", turn: 42, isAlive: false);
        var model = App.Assets.Get<Model>("cow");
        var herd = new SceneObject("herd") { Children = [cow] };
        // The order matters: the state below picks parts by their index here. Index 3, nod@head,
        // is the one with the Random type, so a movement inserted before it would take over that
        // role.
        string[] movements = ["stand@body", "swing@tail", "look@head", "nod@head"];
        herd.Add(new FBXPlayable
        {
            parts = [.. movements.Select(movement => new FBXPlayable.AnimationPart { name = movement, rig = cow, clips = [model.Clip(movement)] })],
            states =
            [
                new("default", new(0), new((FBXPlayable.AnimationPartId)1), new((FBXPlayable.AnimationPartId)2),
                    new((FBXPlayable.AnimationPartId)3, FBXPlayable.AnimationType.Random))
                { minPeriod = 1, maxPeriod = 4 }
            ],
            state = 0,
        });
        meadow.Land.AddChild(herd);
        return new("FBXPlayable", "Mixes movements of single parts: the cow stands, swings its tail, and nods now and then.", meadow);
    }

    static async Task<Exhibit> Varied()
    {
        var yard = new Diorama(2, .35f);
        var model = await App.Assets.LoadAsync<Model>("hen");
        // All three hens share this graph, but each has its own Animator. Idle leaves for Eat at
        // Variation 0 and for Flap at 1, and both return to Idle at -1.
        var graph = new AnimatorGraph(
            new AnimatorState("Idle", model.Clip("idle"))
            {
                Loops = true,
                Blend = .15f,
                Next = { [AnimationVariator.Variation.Is(0)] = "Eat", [AnimationVariator.Variation.Is(1)] = "Flap" }
            },
            new AnimatorState("Eat", model.Clip("eat")) { Loops = true, Blend = .15f, Next = { [AnimationVariator.Variation.Is(-1)] = "Idle" } },
            new AnimatorState("Flap", model.Clip("flap")) { Loops = true, Blend = .15f, Next = { [AnimationVariator.Variation.Is(-1)] = "Idle" } });
        for (int i = -1; i <= 1; i++)
        {
            var hen = await yard.PlaceModel("hen", i * .55f, i * .55f, 30 * i, isAlive: false);
            var animator = new Animator(graph);
            // The variator needs the animator in its constructor, so the animator's Event can only
            // be connected afterwards. The hen is declared inside the loop, so each puff of straw
            // appears at the hen whose clip raised the flag.
            var variator = new AnimationVariator(animator) { OnFlag = _ => Puff.Straw(yard.Land, hen.WorldPosition, new(.3f, 0, .3f), 6) };
            animator.Event = name => Tell(variator, name);
            hen.Add(animator);
            hen.Add(variator);
        }
        return new("AnimationVariator", "Makes copies of a model move differently. Events in their clips, such as a peck, show up as flags.", yard);
    }

    /// <summary>Passes an event of a clip on to the component.</summary>
    static void Tell(AnimationVariator variator, string name)
    {
        switch (name)
        {
            case "EndMain":
                // The count matches the two ways out of Idle in the graph, for Variation 0 and 1.
                // Another variation needs a change in both places.
                variator.EndMain(variations: 2);
                break;
            case "EndVariation":
                variator.EndVariation();
                break;
            default:
                // Every event name other than the two above becomes a flag, and so a puff of
                // straw.
                variator.DispatchFlag(name);
                break;
        }
    }

    static async Task<Exhibit> Idling()
    {
        var street = new Diorama(1.9f, .6f);
        var ted = await street.PlaceModel("ted", turn: 10, isAlive: false);
        ted.Add(new PlayRandomAnimationComponent
        {
            animationController = FBXAnimationController.AddTo(ted)!,
            randomAnimations = ["wave", "talk", "joy"],
            delay = new(1, 3)
        });
        return new("PlayRandomAnimationComponent", "Plays the idle state, and now and then a random other state.", street);
    }

    static async Task<Exhibit> NowAndThen()
    {
        var shore = new Diorama(2.2f, .5f);
        var chest = await shore.PlaceModel("seaChest", turn: -20, size: 1.4f);
        // Inside the clip, chest is the AnimationRandomDelay, not the model. Its Object is the
        // "hopping" parent, so the model keeps the turn it was placed with.
        var hop = new Clip<AnimationRandomDelay>(.7f, static (chest, moment) =>
        {
            // Gives two hops, the second one lower: at moment .25 the lift is 1 * .75, at .75 it
            // is 1 * .25. Lift and tilt are both zero at 0 and 1, so repeats join without a jump.
            float lift = MathF.Abs(MathF.Sin(moment * MathF.Tau)) * (1 - moment);
            (chest.Object.Position, chest.Object.Angles) = (new(0, .5f * lift, 0), new(0, 0, 10 * MathF.Sin(2 * moment * MathF.Tau) * (1 - moment)));
        });
        shore.Land.AddChild(new SceneObject("hopping")
        {
            Children = [chest],
            Components = [new AnimationRandomDelay { targetAnimation = hop, minSeconds = 1, maxSeconds = 4 }]
        });
        return new("AnimationRandomDelay", "Repeats a clip, with random pauses in between.", shore);
    }

    static async Task<Exhibit> Mirrored()
    {
        var stage = new Diorama(1.9f, .6f);
        var lisa = await stage.PlaceModel("lisa", isAlive: false);
        var flip = new JockAnimationFlip();
        stage.Land.AddChild(new SceneObject("mirrored") { Angles = new(0, -10, 0), Children = [lisa], Components = [flip] });
        // Flip is called when the wave ends, so the sides change between two waves and not during
        // one.
        lisa.Add(new ClipPlayer()).Add(App.Assets.Get<Model>("lisa").Clip("wave")!).Ended = flip.Flip;
        return new("JockAnimationFlip", "Mirrors a model between its movements, so that it waves with the left hand, then with the right one.", stage);
    }
}

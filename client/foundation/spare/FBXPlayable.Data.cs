namespace Corvane;

// The parts of the model, and the states that move them. Each animation of a state names its part by index. Here, a cow stands, and nods now and then:
//     parts = [new() { rig = cow, clips = [stand] }, new() { rig = cow, clips = [nod] }],
//     states = [new("default", new(0), new((AnimationPartId)1, AnimationType.Random)) { minPeriod = 1, maxPeriod = 4 }]
public sealed partial class FBXPlayable
{
    public AnimationPart[] parts { get; init; } = [];
    public State[] states { get; init; } = [];

    public IEnumerable<string> StateNames => states.Select(entry => entry.name);
    public State? FindState(string name) => Array.Find(states, entry => entry.name == name);
    public AnimationPart? FindPart(string name) => Array.Find(parts, part => part.name == name);

    public sealed class AnimationPart
    {
        public string name { get; init; } = "";

        /// <summary>The object of the part, which must be a child of the model. Null if <see cref="original"/> creates it.</summary>
        public SceneObject? rig { get; init; }

        /// <summary>Creates the object of the part if <see cref="rig"/> is null. Parts with the same function share one object.</summary>
        public Func<SceneObject>? original { get; init; }

        /// <summary>The clips of the part, which start together. Null stands for a missing clip.</summary>
        public Clip?[] clips { get; set; } = [];

        /// <summary>More clips of the part, which are played exactly like <see cref="clips"/>. No model has any yet.</summary>
        public Clip?[] special { get; init; } = [];

        public int totalClips => clips.Length + special.Length;
        public IEnumerable<Clip> IterateClips => clips.Concat(special).OfType<Clip>();
    }

    /// <summary>A group of animations that play together. The periods limit the pause between two random ones, in seconds.</summary>
    public sealed record State(string name, params Animation[] animations)
    {
        public float minPeriod { get; init; }
        public float maxPeriod { get; init; }
    }

    /// <summary>A movement of one part. The larger its probability, the more often it is chosen at random.</summary>
    public sealed record Animation(AnimationPartId animation, AnimationType type = AnimationType.Loop, float probability = 1);

    /// <summary>The index of a part in <see cref="parts"/>, cast to this type. Only "none" has a name, because each model has other parts.</summary>
    public enum AnimationPartId { None = -1 }

    public enum AnimationType
    {
        Loop = 0, // Plays all the time.
        Random = 1, // Plays now and then: after each pause, one of these animations is chosen.
        OnceAndStop = 2, // Not supported: doesn't play.
        OnceAndNext = 3, // Not supported: doesn't play.
    }

    /// <summary>An animation of a state, with the part that it moves and the object of that part.</summary>
    public readonly record struct Movement(SceneObject Object, Animation Animation, AnimationPart Part);
}

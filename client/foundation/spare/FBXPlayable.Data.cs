namespace Corvane;

// The parts and states of the model.
public sealed partial class FBXPlayable
{
    /// <summary>When a part of the model moves during a state.</summary>
    public enum AnimationType
    {
        /// <summary>The part moves all the time.</summary>
        Loop = 0,

        /// <summary>The part moves from time to time. If it has several such movements, one is chosen at random each time.</summary>
        Random = 1,

        /// <summary>Not supported: animations of this type don't play.</summary>
        OnceAndStop = 2,

        /// <inheritdoc cref="OnceAndStop"/>
        OnceAndNext = 3,
    }

    /// <summary>The index of a part in <see cref="parts"/>.</summary>
    public enum AnimationPartId
    {
        None = -1,
    }

    /// <summary>A part of the model with its own clips.</summary>
    public sealed class AnimationPart
    {
        public string name { get; init; } = "";

        /// <summary>The object of the part, which must be a child of the model. Null if <see cref="original"/> creates it.</summary>
        public SceneObject? rig { get; init; }

        /// <summary>Creates the object of the part if <see cref="rig"/> is null. Parts with the same function share one object.</summary>
        public Func<SceneObject>? original { get; init; }

        public Clip?[] clips { get; set; } = [];

        public Clip?[] special { get; init; } = [];

        public int totalClips => clips.Length + special.Length;

        public IEnumerable<Clip> IterateClips => clips.Concat(special).OfType<Clip>();
    }

    /// <param name="probability">The weight in the random choice. Larger values are chosen more often.</param>
    public sealed record Animation(AnimationPartId animation, AnimationType type = AnimationType.Loop, float probability = 1);

    /// <param name="animations">The movements of the parts during the state.</param>
    public sealed record State(string name, params Animation[] animations)
    {
        /// <summary>The minimum time between two random movements, in seconds.</summary>
        public float minPeriod { get; init; }

        /// <summary>The maximum time between two random movements, in seconds.</summary>
        public float maxPeriod { get; init; }
    }
}

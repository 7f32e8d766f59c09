namespace Corvane;

// What a model does, and out of what.
public sealed partial class FBXPlayable
{
    /// <summary>How a part of the model takes part in a state.</summary>
    public enum AnimationType
    {
        /// <summary>All the time.</summary>
        Loop = 0,

        /// <summary>Now and then, when it is drawn.</summary>
        Random = 1,

        /// <summary>Never seen.</summary>
        OnceAndStop = 2,

        /// <summary>Never seen.</summary>
        OnceAndNext = 3,
    }

    /// <summary>The place of a part in <see cref="parts"/>.</summary>
    public enum AnimationPartId
    {
        None = -1,
    }

    /// <summary>Something with movements of its own.</summary>
    public sealed class AnimationPart
    {
        public string name { get; init; } = "";

        /// <summary>An object right below the model.</summary>
        public SceneObject? rig { get; init; }

        /// <summary>Without a <see cref="rig"/>: makes the object, once.</summary>
        public Func<SceneObject>? original { get; init; }

        public Clip?[] clips { get; set; } = [];

        public Clip?[] special { get; init; } = [];

        public int totalClips => clips.Length + special.Length;

        public IEnumerable<Clip> IterateClips => clips.Concat(special).OfType<Clip>();
    }

    /// <param name="animation">The part.</param>
    /// <param name="type">When it moves.</param>
    /// <param name="probability">Its weight when one is drawn.</param>
    public sealed record Animation(AnimationPartId animation, AnimationType type = AnimationType.Loop, float probability = 1);

    /// <param name="name">Of the state.</param>
    /// <param name="animations">What moves in it.</param>
    public sealed record State(string name, params Animation[] animations)
    {
        /// <summary>Least seconds between two movements that are drawn.</summary>
        public float minPeriod { get; init; }

        /// <summary>Most seconds.</summary>
        public float maxPeriod { get; init; }
    }
}

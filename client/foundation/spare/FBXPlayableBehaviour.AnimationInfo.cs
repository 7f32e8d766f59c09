namespace Corvane;

sealed partial class FBXPlayableBehaviour
{
    /// <summary>The time in which a movement fades in or out, in seconds.</summary>
    const float blendTime = .5f;

    /// <summary>A movement of the object. Its clips play at the same time. Loops play all the time, random movements only for a while.</summary>
    sealed class AnimationInfo(FBXPlayable.Animation animation, Clip[] clips)
    {
        PlayingClip[] _playing = [];

        public FBXPlayable.Animation Animation => animation;

        /// <summary>The length of the longest clip, in seconds.</summary>
        public float Length { get; } = clips.Select(clip => clip.Seconds).DefaultIfEmpty().Max();

        /// <summary>When a random movement began last, in seconds since the state began. Infinitely long ago if it never did.</summary>
        public float BeginTime { get; set; } = float.NegativeInfinity;

        /// <summary>When the movement begins to fade out. Its clips repeat until it is invisible.</summary>
        public float FinishTime => BeginTime + Length;

        /// <summary>What the clips move, such as the tail. This is the end of their names, after the "@".</summary>
        string[] Groups { get; } = Array.ConvertAll(clips, clip => clip.Name[(clip.Name.LastIndexOf('@') + 1)..]);

        public bool SharesGroup(AnimationInfo other) => Groups.Intersect(other.Groups).Any();

        /// <param name="time">The point in the clips at which they start, in seconds.</param>
        public void Start(ClipPlayer player, float time, float speed) =>
            _playing = Array.ConvertAll(clips, clip => player.Add(clip, time: time, speed: speed));

        /// <summary>Returns how strongly the movement is visible if no other one replaces it, from 0 to 1.</summary>
        public float GetWeight(float time) => animation.type == FBXPlayable.AnimationType.Loop
            ? 1
            : Math.Clamp((time - BeginTime) / blendTime, 0, 1) * Math.Clamp((FinishTime - time) / blendTime + 1, 0, 1);

        public void SetWeight(float weight)
        {
            foreach (var playing in _playing)
            {
                playing.Weight = weight;
                // An invisible clip waits at its beginning until it fades in.
                if (weight <= 0)
                    playing.Time = 0;
            }
        }
    }
}

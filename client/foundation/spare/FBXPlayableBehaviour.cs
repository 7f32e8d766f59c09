namespace Corvane;

/// <summary>Mixes the movements of one object of a model. Some play all the time, others are chosen at random from time to time.</summary>
/// <remarks>Clips whose names are equal after the "@" form a group. While a random movement plays, the other movements in its groups fade out.</remarks>
/// <param name="entries">The movements of the object in that state.</param>
/// <param name="startTime">The point in the animation at which the state starts, in seconds.</param>
sealed class FBXPlayableBehaviour(
    ClipPlayer player, FBXPlayable.State state, IEnumerable<(FBXPlayable.Animation Animation, FBXPlayable.AnimationPart Part)> entries,
    float startTime, float speed, Random random)
{
    /// <summary>The time in which a movement fades in or out, in seconds.</summary>
    const float blendTime = .5f;

    readonly AnimationInfo[] _animations =
        [.. entries.Select(entry => new AnimationInfo(entry.Animation, [.. entry.Part.IterateClips.Select(clip => Play(player, clip, startTime, speed))]))];

    /// <summary>The sum of the probabilities of all random movements, or 0 if there are none.</summary>
    readonly float _cachedRandomTotalWeight = entries.Sum(entry => entry.Animation.type == FBXPlayable.AnimationType.Random ? entry.Animation.probability : 0);

    /// <summary>The random movement that was started last, or null before the first one.</summary>
    AnimationInfo? _currentRandom;

    /// <summary>When the next random movement starts, in seconds since the state began. The first one starts immediately.</summary>
    float _nextRandom = float.MinValue;

    /// <summary>The length of the longest clip, in seconds.</summary>
    public float Length => _animations.Max(movement => movement.Length);

    /// <summary>The movements that are chosen at random.</summary>
    AnimationInfo[] RndList => field ??= Array.FindAll(_animations, movement => movement.Animation.type == FBXPlayable.AnimationType.Random);

    /// <summary>Stops all clips at the same time, in seconds since their beginning. They still fade in and out.</summary>
    public void PauseAt(double time)
    {
        foreach (var clip in player.Playing)
        {
            clip.Paused = true;
            clip.Time = (float)time;
        }
    }

    /// <summary>Updates the weights with which the clips are mixed, and starts random movements. Called before each pose.</summary>
    /// <param name="time">The time since the state began, in seconds.</param>
    public void UpdateWeights(float time)
    {
        if (_cachedRandomTotalWeight > 0 && time > _nextRandom)
            StartRandom(time);
        float randomWeight = _currentRandom?.GetWeight(time) ?? 0;
        foreach (var movement in _animations)
            movement.SetWeight(movement.GetWeight(time) * (movement.IsReplaced ? 1 - randomWeight : 1));
    }

    /// <summary>Begins to mix the clips. Their weights are updated before each pose.</summary>
    /// <param name="clock">Returns the time since the state began, in seconds.</param>
    public void Start(Func<float> clock) => player.BeforePose = () => UpdateWeights(clock());

    public void Stop()
    {
        player.BeforePose = null;
        player.Clear();
    }

    static PlayingClip Play(ClipPlayer player, Clip clip, float time, float speed)
    {
        var playing = player.Add(clip);
        playing.Time = time;
        playing.Speed = speed;
        return playing;
    }

    /// <summary>Starts a random movement, and chooses the pause after it.</summary>
    void StartRandom(float time)
    {
        var next = _currentRandom = Draw();
        next.BeginTime = time;
        foreach (var other in _animations)
            other.IsReplaced = other != next && other.Groups.Intersect(next.Groups).Any();
        float pause = state.minPeriod + random.NextSingle() * (state.maxPeriod - state.minPeriod);
        _nextRandom = next.FinishTime + blendTime + pause;
    }

    /// <summary>Returns a random movement. Those with a higher probability are chosen more often.</summary>
    AnimationInfo Draw()
    {
        float value = random.NextSingle() * _cachedRandomTotalWeight;
        // Begins with the last movement. The first one gets everything that is left, so that rounding errors can't prevent a choice.
        for (int i = RndList.Length - 1; i > 0; i--)
        {
            value -= RndList[i].Animation.probability;
            if (value <= 0)
                return RndList[i];
        }
        return RndList[0];
    }

    /// <summary>One movement of the state. Its clips play at the same time.</summary>
    sealed class AnimationInfo(FBXPlayable.Animation animation, PlayingClip[] clips)
    {
        public FBXPlayable.Animation Animation => animation;

        public string[] Groups { get; } = Array.ConvertAll(clips, playing => playing.Clip.Name[(playing.Clip.Name.LastIndexOf('@') + 1)..]);

        /// <summary>The length of the longest clip, in seconds.</summary>
        public float Length { get; } = clips.Select(playing => playing.Clip.Seconds).DefaultIfEmpty().Max();

        /// <summary>When a random movement was started last, in seconds since the state began. Infinitely long ago if it never was.</summary>
        public float BeginTime { get; set; } = float.NegativeInfinity;

        public float FinishTime => BeginTime + Length;

        /// <summary>Whether the movement fades out while <see cref="_currentRandom"/> plays, because both have a group in common.</summary>
        public bool IsReplaced { get; set; }

        /// <summary>Returns how strongly the movement is visible, from 0 to 1. A random one fades in at its beginning, and out after its end.</summary>
        public float GetWeight(float time) => animation.type == FBXPlayable.AnimationType.Loop
            ? 1
            : Math.Clamp((time - BeginTime) / blendTime, 0, 1) * Math.Clamp((FinishTime - time) / blendTime + 1, 0, 1);

        public void SetWeight(float weight)
        {
            foreach (var playing in clips)
            {
                playing.Weight = weight;
                // An invisible clip starts again from its beginning when it fades in.
                if (weight <= 0)
                    playing.Time = 0;
            }
        }
    }
}

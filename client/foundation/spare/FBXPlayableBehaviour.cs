namespace Corvane;

/// <summary>Mixes the movements of one object of a model. Some play all the time, others are chosen at random from time to time.</summary>
/// <remarks>Clips whose names are equal after the "@" form a group. While a random movement plays, the other movements in its groups fade out.</remarks>
sealed class FBXPlayableBehaviour
{
    /// <summary>The time in which a movement fades in or out, in seconds.</summary>
    const float blendTime = .5f;

    readonly ClipPlayer _player;
    readonly FBXPlayable.State _state;
    readonly Random _random;
    readonly AnimationInfo[] _animations;

    // The movements that are chosen at random, and the sum of their probabilities.
    readonly AnimationInfo[] _rndList;
    readonly float _cachedRandomTotalWeight;

    /// <summary>The random movement that was started last, or null before the first one.</summary>
    AnimationInfo? _currentRandom;

    /// <summary>The movements that fade out while <see cref="_currentRandom"/> plays.</summary>
    AnimationInfo[] _replaced = [];

    /// <summary>When the next random movement starts, in seconds since the state began. The first one starts immediately.</summary>
    float _nextRandom = float.MinValue;

    /// <param name="entries">The movements of the object in that state.</param>
    /// <param name="startTime">The point in the animation at which the state starts, in seconds.</param>
    public FBXPlayableBehaviour(
        ClipPlayer player,
        FBXPlayable.State state,
        IEnumerable<(FBXPlayable.Animation Animation, FBXPlayable.AnimationPart Part)> entries,
        float startTime,
        float speed,
        Random random)
    {
        _player = player;
        _state = state;
        _random = random;
        _animations = [.. entries.Select(entry => new AnimationInfo(entry.Animation, [.. entry.Part.IterateClips.Select(Play)]))];
        _rndList = Array.FindAll(_animations, movement => movement.Animation.type == FBXPlayable.AnimationType.Random);
        _cachedRandomTotalWeight = _rndList.Sum(movement => movement.Animation.probability);

        PlayingClip Play(Clip clip)
        {
            var playing = player.Add(clip);
            playing.Time = startTime;
            playing.Speed = speed;
            return playing;
        }
    }

    /// <summary>The length of the longest clip, in seconds.</summary>
    public float Length => _animations.Max(movement => movement.Length);

    /// <summary>Stops all clips at the same time, in seconds since their beginning. They still fade in and out.</summary>
    public void PauseAt(double time)
    {
        foreach (var clip in _player.Playing)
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
        {
            float weight = movement.GetWeight(time);
            movement.SetWeight(_replaced.Contains(movement) ? weight * (1 - randomWeight) : weight);
        }
    }

    /// <summary>Begins to mix the clips. Their weights are updated before each pose.</summary>
    /// <param name="clock">Returns the time since the state began, in seconds.</param>
    public void Start(Func<float> clock) => _player.BeforePose = () => UpdateWeights(clock());

    public void Stop()
    {
        _player.BeforePose = null;
        _player.Clear();
    }

    /// <summary>Starts a random movement, and chooses the pause after it.</summary>
    void StartRandom(float time)
    {
        var next = _currentRandom = Draw();
        next.BeginTime = time;
        _replaced = Array.FindAll(_animations, other => other != next && other.Groups.Intersect(next.Groups).Any());
        float pause = _state.minPeriod + _random.NextSingle() * (_state.maxPeriod - _state.minPeriod);
        _nextRandom = next.FinishTime + blendTime + pause;
    }

    /// <summary>Returns a random movement. Those with a higher probability are chosen more often.</summary>
    AnimationInfo Draw()
    {
        float value = _random.NextSingle() * _cachedRandomTotalWeight;
        for (int i = _rndList.Length - 1; i > 0; i--)
        {
            value -= _rndList[i].Animation.probability;
            if (value <= 0)
                return _rndList[i];
        }
        // Isn't compared, so that rounding errors can't leave the choice without a result.
        return _rndList[0];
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

namespace Corvane;

/// <summary>Mixes the movements of one object of a model. Some play all the time, others are chosen at random from time to time.</summary>
/// <remarks>
/// Clips belong to the same group if their names are equal after the "@". While a random movement plays, the others in its groups fade out.
/// </remarks>
sealed class FBXPlayableBehaviour
{
    /// <summary>The time in which a movement fades in or out, in seconds.</summary>
    const float blendTime = .5f;

    readonly List<(PlayingClip Clip, AnimationInfo Info)> _clipPlayables = [];
    readonly List<AnimationInfo> _rndList = [];
    readonly FBXPlayable.State _state;
    readonly Random _random;
    readonly float _cachedRandomTotalWeight;

    /// <summary>The random movement that was started last, or null before the first one.</summary>
    AnimationInfo? _currentRandom;

    /// <summary>When the next random movement starts, in seconds since the state began. The first one starts immediately.</summary>
    float _nextRandom = float.MinValue;

    /// <param name="entries">The movements of the object in that state.</param>
    /// <param name="startTime">The point in the animation at which the state starts, in seconds.</param>
    public FBXPlayableBehaviour(
        ClipPlayer player,
        FBXPlayable.State state,
        IEnumerable<(FBXPlayable.Animation, FBXPlayable.AnimationPart)> entries,
        float startTime,
        float speed,
        Random random)
    {
        Player = player;
        _state = state;
        _random = random;
        var groups = new List<string>();
        foreach (var (entry, part) in entries)
        {
            var info = new AnimationInfo(entry);
            foreach (var clip in part.IterateClips)
            {
                info.GroupMask |= GetGroup(clip, groups);
                info.Length = MathF.Max(info.Length, clip.Seconds);
                var playing = player.Add(clip, info.GetWeight(startTime));
                playing.Time = startTime;
                playing.Speed = speed;
                _clipPlayables.Add((playing, info));
            }
            Length = MathF.Max(Length, info.Length);
            if (entry.type != FBXPlayable.AnimationType.Random)
                continue;
            _rndList.Add(info);
            _cachedRandomTotalWeight += entry.probability;
        }
    }

    public ClipPlayer Player { get; }

    /// <summary>The length of the longest clip, in seconds.</summary>
    public float Length { get; }

    public void PauseAt(double time)
    {
        foreach (var (clip, _) in _clipPlayables)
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
        int mask = _currentRandom?.GroupMask ?? 0;
        foreach (var (clip, info) in _clipPlayables)
        {
            float weight = info.GetWeight(time);
            if (info != _currentRandom && (info.GroupMask & mask) != 0)
                weight *= 1 - randomWeight;
            clip.Weight = weight;
            // An invisible clip starts again from its beginning when it fades in.
            if (weight <= 0)
                clip.Time = 0;
        }
    }

    /// <summary>Returns the bit of a clip's group, and adds new groups to the list. With more than 32 groups, some of them share a bit.</summary>
    static int GetGroup(Clip clip, List<string> groups)
    {
        string name = clip.Name[(clip.Name.LastIndexOf('@') + 1)..];
        if (!groups.Contains(name))
            groups.Add(name);
        return 1 << groups.IndexOf(name) % 32;
    }

    /// <summary>Starts a random movement, and chooses the pause after it.</summary>
    void StartRandom(float time)
    {
        _currentRandom = Draw();
        _currentRandom.BeginTime = time;
        float pause = _state.minPeriod + _random.NextSingle() * (_state.maxPeriod - _state.minPeriod);
        _nextRandom = time + _currentRandom.Length + blendTime + pause;
    }

    /// <summary>Returns a random movement. Those with a higher probability are chosen more often.</summary>
    AnimationInfo Draw()
    {
        float value = _random.NextSingle() * _cachedRandomTotalWeight;
        for (int i = _rndList.Count - 1; i > 0; i--)
        {
            value -= _rndList[i].Animation.probability;
            if (value <= 0)
                return _rndList[i];
        }
        // Isn't compared, so that rounding errors can't leave the choice without a result.
        return _rndList[0];
    }

    /// <summary>One movement of the state.</summary>
    sealed class AnimationInfo(FBXPlayable.Animation animation)
    {
        public FBXPlayable.Animation Animation => animation;

        /// <summary>The groups of the movement's clips, with one bit for each group.</summary>
        public int GroupMask { get; set; }

        /// <summary>The length of the longest clip, in seconds.</summary>
        public float Length { get; set; }

        /// <summary>When a random movement was started last, in seconds since the state began. Infinitely long ago if it never was.</summary>
        public float BeginTime { get; set; } = float.NegativeInfinity;

        public float FinishTime => BeginTime + Length;

        /// <summary>Returns how strongly the movement is visible, from 0 to 1. A random one fades in at its beginning, and out after its end.</summary>
        public float GetWeight(float time) => animation.type == FBXPlayable.AnimationType.Loop
            ? 1
            : Math.Clamp((time - BeginTime) / blendTime, 0, 1) * Math.Clamp((FinishTime - time) / blendTime + 1, 0, 1);
    }
}

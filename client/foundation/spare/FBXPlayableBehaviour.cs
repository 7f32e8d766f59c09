namespace Corvane;

/// <summary>Mixes the movements of one part of a model. Some play all the time, others are chosen at random from time to time.</summary>
sealed class FBXPlayableBehaviour
{
    /// <summary>The time in which a movement fades in or out, in seconds.</summary>
    const float blendTime = .5f;

    readonly List<AnimationInfo> _animations = [];
    readonly List<(PlayingClip Clip, AnimationInfo Info)> _clipPlayables = [];

    /// <summary>The names of the groups to which the clips belong. See <see cref="AnimationInfo.GroupMask"/>.</summary>
    readonly List<string> _groups = [];

    /// <summary>The random movements.</summary>
    readonly List<AnimationInfo> _rndList = [];

    readonly FBXPlayable.State _state;
    readonly Random _random;
    readonly float _cachedRandomTotalWeight;

    /// <summary>The random movement that was started last, or null before the first one.</summary>
    AnimationInfo? _currentRandom;

    /// <summary>When the next random movement starts, in seconds since the state began. The first one starts immediately.</summary>
    float _nextRandom = float.MinValue;

    /// <param name="entries">The movements of this part in that state.</param>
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
        foreach (var (entry, part) in entries)
        {
            var info = new AnimationInfo(entry);
            _animations.Add(info);
            foreach (var clip in part.IterateClips)
            {
                info.GroupMask |= GetGroup(clip);
                info.Length = MathF.Max(info.Length, clip.Seconds);
                var playing = player.Add(clip, weight: entry.type == FBXPlayable.AnimationType.Loop ? 1 : 0);
                playing.Time = startTime;
                playing.Speed = speed;
                _clipPlayables.Add((playing, info));
            }
            if (entry.type != FBXPlayable.AnimationType.Random)
                continue;
            _rndList.Add(info);
            _cachedRandomTotalWeight += entry.probability;
        }
        Length = _animations.Max(info => info.Length);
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

    /// <summary>Updates the weights with which the clips are mixed, and starts random movements.</summary>
    /// <param name="time">The time since the state began, in seconds.</param>
    public void UpdateWeights(float time)
    {
        if (_cachedRandomTotalWeight > 0 && time > _nextRandom)
            StartRandom(time);
        float randomWeight = _currentRandom?.GetWeight(time) ?? 0;
        int mask = randomWeight > 0 ? _currentRandom!.GroupMask : 0;
        foreach (var (clip, info) in _clipPlayables)
        {
            float weight = info.GetWeight(time);
            // While a random movement plays, the other movements of its groups fade out.
            if (info != _currentRandom && (info.GroupMask & mask) != 0)
                weight *= 1 - randomWeight;
            clip.Weight = weight;
            // A silent clip starts again from its beginning when it fades in.
            if (weight <= 0)
                clip.Time = 0;
        }
    }

    /// <summary>Returns the bit of a clip's group. With more than 32 groups, some of them share a bit, and fade out together.</summary>
    int GetGroup(Clip clip)
    {
        string name = clip.Name[(clip.Name.LastIndexOf('@') + 1)..];
        if (!_groups.Contains(name))
            _groups.Add(name);
        return 1 << _groups.IndexOf(name) % 32;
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
        return _rndList[0];
    }

    /// <summary>One movement, and the time at which it plays.</summary>
    sealed class AnimationInfo(FBXPlayable.Animation animation)
    {
        public FBXPlayable.Animation Animation => animation;

        /// <summary>The groups of the movement's clips, with one bit for each group.</summary>
        /// <remarks>A clip's group is the part of its name after "@". While a random movement plays, others in its groups fade out.</remarks>
        public int GroupMask { get; set; }

        /// <summary>The length of the longest clip, in seconds.</summary>
        public float Length { get; set; }

        /// <summary>When a random movement was started last, in seconds since the state began. Null if it never was.</summary>
        public float? BeginTime { get; set; }

        public float? FinishTime => BeginTime + Length;

        /// <summary>Returns how strongly the movement is visible, from 0 to 1. A random one fades in at its beginning, and out after its end.</summary>
        public float GetWeight(float time)
        {
            if (animation.type == FBXPlayable.AnimationType.Loop)
                return 1;
            if (BeginTime is not { } begin || FinishTime is not { } finish)
                return 0;
            return Math.Clamp((time - begin) / blendTime, 0, 1) * Math.Clamp((finish - time) / blendTime + 1, 0, 1);
        }
    }
}

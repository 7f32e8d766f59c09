namespace Corvane;

/// <summary>Mixes the movements of one part of a model. Some play all the time, others are chosen at random from time to time.</summary>
sealed class FBXPlayableBehaviour
{
    /// <summary>The time in which a movement fades in or out, in seconds.</summary>
    const float blendTime = .5f;

    readonly List<AnimationInfo> _animations = [];
    readonly List<(PlayingClip Clip, AnimationInfo Info)> _clipPlayables = [];
    readonly List<AnimationInfo> _rndList = [];
    readonly FBXPlayable.State _state;
    readonly Random _random;
    readonly float _cachedRandomTotalWeight;
    AnimationInfo? _currentRandom;
    float _lastPeriod;

    /// <param name="player">The clip player of the part.</param>
    /// <param name="state">The current state of the model.</param>
    /// <param name="entries">The movements of this part in that state.</param>
    /// <param name="startTime">The point in the animation at which the state starts, in seconds.</param>
    /// <param name="speed">The speed of the clips. 1 is normal.</param>
    /// <param name="random">The random generator that chooses the random movements.</param>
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
        var takes = new List<string>();
        foreach (var (entry, part) in entries)
        {
            var info = new AnimationInfo(entry);
            _animations.Add(info);
            foreach (var clip in part.IterateClips)
            {
                string take = clip.Name[(clip.Name.LastIndexOf('@') + 1)..];
                if (!takes.Contains(take))
                    takes.Add(take);
                info.GroupMask |= 1 << takes.IndexOf(take) % 32;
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
        if (_currentRandom is { } ending && time > _lastPeriod + ending.FinishTime + blendTime)
        {
            ending.Unschedule();
            _currentRandom = null;
        }
        if (_currentRandom == null && _cachedRandomTotalWeight > 0)
            Schedule(Draw(), time);
        float randomWeight = _currentRandom?.GetWeight(time) ?? 0;
        int mask = randomWeight > 0 ? _currentRandom!.GroupMask : 0;
        foreach (var (clip, info) in _clipPlayables)
        {
            float weight = info.GetWeight(time);
            // While a random movement plays, the other movements of its groups fade out.
            if (info != _currentRandom && (info.GroupMask & mask) != 0)
                weight *= 1 - randomWeight;
            clip.Weight = weight;
            if (weight <= 0)
                clip.Time = 0;
        }
    }

    void Schedule(AnimationInfo info, float time)
    {
        _currentRandom = info;
        _lastPeriod = _state.minPeriod + _random.NextSingle() * (_state.maxPeriod - _state.minPeriod);
        (info.BeginTime, info.FinishTime) = (time, time + info.Length);
    }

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

    sealed class AnimationInfo(FBXPlayable.Animation animation)
    {
        public FBXPlayable.Animation Animation => animation;

        /// <summary>The groups of the animation's clips, with one bit for each group.</summary>
        /// <remarks>A clip's group is the part of its name after "@". While a randomly chosen animation plays, others in its groups fade out.</remarks>
        public int GroupMask { get; set; }

        /// <summary>The length of the longest clip, in seconds.</summary>
        public float Length { get; set; }

        public float BeginTime { get; set; } = float.MinValue;

        public float FinishTime { get; set; } = float.MinValue;

        public void Unschedule() => (BeginTime, FinishTime) = (float.MinValue, float.MinValue);

        public float GetWeight(float time) => animation.type == FBXPlayable.AnimationType.Loop ? 1
            : Math.Clamp((time - BeginTime) / blendTime, 0, 1) * Math.Clamp((FinishTime - time) / blendTime + 1, 0, 1);
    }
}

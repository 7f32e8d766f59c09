namespace Corvane;

/// <summary>Mixes the movements of one object during one run of a state. Some play all the time, others are chosen at random from time to time.</summary>
sealed partial class FBXPlayableBehaviour(ClipPlayer player, FBXPlayable.State state, IEnumerable<FBXPlayable.Movement> movements, Random random)
{
    readonly AnimationInfo[] _animations = [.. movements.Select(movement => new AnimationInfo(movement.Animation, [.. movement.Part.IterateClips]))];

    /// <summary>The sum of the probabilities of all random movements, or 0 if there are none.</summary>
    readonly float _cachedRandomTotalWeight =
        movements.Sum(movement => movement.Animation.type == FBXPlayable.AnimationType.Random ? movement.Animation.probability : 0);

    /// <summary>The random movement that began last, or null before the first one.</summary>
    AnimationInfo? _currentRandom;

    /// <summary>The movements that fade out while the random one is visible, because both move the same thing, such as the tail.</summary>
    AnimationInfo[] _replaced = [];

    /// <summary>When the next random movement begins, in seconds since the state began. The first one begins immediately.</summary>
    float _nextRandom = float.NegativeInfinity;

    /// <summary>The length of the longest clip, in seconds.</summary>
    public float Length => _animations.Max(movement => movement.Length);

    AnimationInfo[] RndList => field ??= Array.FindAll(_animations, movement => movement.Animation.type == FBXPlayable.AnimationType.Random);

    /// <param name="clock">Returns the time since the state began, in seconds. The clips start at this point.</param>
    public void Start(Func<float> clock, float speed)
    {
        foreach (var movement in _animations)
            movement.Start(player, clock(), speed);
        player.BeforePose = () => UpdateWeights(clock());
    }

    public void Stop()
    {
        player.BeforePose = null;
        player.Clear();
    }

    /// <summary>Stops all clips at the same time, in seconds since their beginning. They still fade in and out.</summary>
    public void PauseAt(double time)
    {
        foreach (var clip in player.Playing)
        {
            clip.Paused = true;
            clip.Time = (float)time;
        }
    }

    /// <summary>Updates how strongly each movement is visible. Called before each pose.</summary>
    void UpdateWeights(float time)
    {
        if (_cachedRandomTotalWeight > 0 && time > _nextRandom)
            BeginRandom(time);
        float randomWeight = _currentRandom?.GetWeight(time) ?? 0;
        foreach (var movement in _animations)
        {
            float share = _replaced.Contains(movement) ? 1 - randomWeight : 1;
            movement.SetWeight(movement.GetWeight(time) * share);
        }
    }

    void BeginRandom(float time)
    {
        var next = _currentRandom = Draw();
        next.BeginTime = time;
        _replaced = Array.FindAll(_animations, other => other != next && other.SharesGroup(next));
        float pause = state.minPeriod + random.NextSingle() * (state.maxPeriod - state.minPeriod);
        _nextRandom = next.FinishTime + blendTime + pause;
    }

    /// <summary>Returns a random movement. Those with a higher probability are chosen more often.</summary>
    AnimationInfo Draw()
    {
        float value = random.NextSingle() * _cachedRandomTotalWeight;
        for (int i = RndList.Length - 1; i > 0; i--)
        {
            value -= RndList[i].Animation.probability;
            if (value <= 0)
                return RndList[i];
        }
        // The first movement gets everything that is left, so that rounding errors can't prevent a choice.
        return RndList[0];
    }
}

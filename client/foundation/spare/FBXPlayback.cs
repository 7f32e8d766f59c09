namespace Corvane;

/// <summary>One run of a state of an <see cref="FBXPlayable"/>. The state ends with its longest clip, but the model moves until <see cref="Stop"/>.</summary>
sealed class FBXPlayback
{
    /// <summary>The behaviours of the state: one for each object of the model that moves.</summary>
    readonly List<FBXPlayableBehaviour> _blenderPlayableList = [];

    /// <summary>The duration of the state in seconds. The speed of the clips doesn't change it.</summary>
    readonly float _animationLength;
    bool _hasEnded;

    /// <summary>What <see cref="WaitForEnd"/> has returned. Null if nobody waits.</summary>
    CallbackAwaitable? _end;

    /// <param name="movements">The movements of the state, at least one. Those of the same object are mixed.</param>
    public FBXPlayback(FBXPlayable.State state, List<FBXPlayable.Movement> movements, float startTime, float speed, Action? done)
    {
        Time = startTime;
        FinishCallback = done;
        foreach (var group in movements.GroupBy(movement => movement.Object))
        {
            // The clips must play on the object that knows the parts of the model. This can be an object below the one that moves.
            var model = group.Key.GetBelow<ModelParts>(inactive: true)?.Object ?? group.Key;
            var behaviour = new FBXPlayableBehaviour(model.GetOrAdd<ClipPlayer>(), state, group, Random.Shared);
            behaviour.Start(() => Time, speed);
            _blenderPlayableList.Add(behaviour);
        }
        _animationLength = _blenderPlayableList.Max(behaviour => behaviour.Length);
    }

    /// <summary>The time since the state began, in seconds.</summary>
    public float Time { get; private set; }
    Action? FinishCallback { get; }

    public void Advance(float seconds)
    {
        Time += seconds;
        if (_hasEnded || Time <= _animationLength)
            return;
        _hasEnded = true;
        // Taken first, because the callback may play another state, which calls StopWaiting.
        var end = Utils.Take(ref _end);
        FinishCallback?.Invoke();
        end?.Callback();
    }

    public IAwaitable WaitForEnd() => _hasEnded ? AlwaysAwaitable.Instance : _end ??= new();

    public void PauseAt(double time) => _blenderPlayableList.ForEach(behaviour => behaviour.PauseAt(time));

    /// <summary>Stops all clips. Code that awaits <see cref="WaitForEnd"/> goes on waiting until <see cref="StopWaiting"/> is called.</summary>
    public void Stop() => _blenderPlayableList.ForEach(behaviour => behaviour.Stop());

    /// <summary>Completes <see cref="WaitForEnd"/> before the state has ended. Call this last, because the code that waits may play another state.</summary>
    public void StopWaiting() => Utils.Take(ref _end)?.Callback();
}

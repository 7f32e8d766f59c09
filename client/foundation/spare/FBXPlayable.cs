namespace Corvane;

/// <summary>Plays the states of a model that consists of several parts. Each state mixes permanent movements with random ones.</summary>
/// <remarks>The other files contain the parts and states, and the objects that move. <see cref="FBXPlayback"/> is one run of a state.</remarks>
public sealed partial class FBXPlayable : Component, IAnimation, IUpdate
{
    /// <summary>The index of the state that was played last, or -1 for none.</summary>
    int _currentState = -1;

    /// <summary>The run of that state. Null if it moves no part.</summary>
    FBXPlayback? _playback;

    /// <summary>The index of the state with which the model begins, or -1 for none.</summary>
    public int state { get; init; } = -1;

    public string? StateName => states.ElementAtOrDefault(_currentState)?.name;

    /// <summary>The time since the state began, in seconds, or 0 if nothing is playing. It continues after the end of the state.</summary>
    public double PlayerTime => _playback?.Time ?? 0;

    /// <summary>Plays a state. Does nothing if it was the last one played, even if it has ended. A name that no state has stops the model.</summary>
    /// <param name="done">Called at the end of the state. Never called if another state interrupts it, or if this call does nothing.</param>
    public void Play(string name, float time = 0, Action? done = null, float speed = 1)
    {
        int index = Array.FindIndex(states, entry => entry.name == name);
        if (index != _currentState)
            Setup(index, time, done, speed);
    }

    /// <summary>Stops the model in one pose of the current state. Only the clips pause: the state still ends, and calls back, at its normal time.</summary>
    public void PauseAt(double time) => _playback?.PauseAt(time);

    public IAwaitable WaitForEnd() => _playback != null && IsRunning ? _playback.WaitForEnd() : AlwaysAwaitable.Instance;

    void IUpdate.Update() => _playback?.Advance(App.Clock.Delta);

    protected override void OnCreate()
    {
        // Play may have started another state before the model was in a scene.
        if (_playback != null)
            return;
        ShowOnly([]);
        Setup(state, startTime: 0, done: null, speed: 1);
    }

    // While the model is hidden, the state doesn't continue, so its end might never come.
    protected override void OnDisable() => _playback?.StopWaiting();

    protected override void OnDestroy() => Reset();

    /// <summary>Starts a state, even if it is already playing. A negative index stops the model.</summary>
    void Setup(int index, float startTime, Action? done, float speed)
    {
        var interrupted = _playback;
        Reset();
        _currentState = index;
        if (index >= 0)
        {
            var movements = GetMovements(states[index]);
            ShowOnly(movements);
            if (movements.Count > 0)
                _playback = new(states[index], movements, startTime, speed, done);
        }
        // This comes last, because the code that waits may immediately play the next state.
        interrupted?.StopWaiting();
    }

    void Reset() => Utils.Take(ref _playback)?.Stop();
}

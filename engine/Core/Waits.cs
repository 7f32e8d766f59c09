using System.Runtime.ExceptionServices;

namespace Engine;

/// <summary>Keeps the code that is waiting, in tasks and in routines, and continues it when its wait is over.</summary>
sealed class Waits
{
    readonly record struct Waiting(Action Continue, int Since, Func<bool>? Condition = null, Exception? Failure = null);

    readonly TimedWaits _scaled = new(), _real = new();
    List<Waiting> _frames = [], _framesNow = [];
    List<Action> _ends = [], _endsNow = [];
    ExceptionDispatchInfo? _failure;

    public void Add(in Wait wait, Action then)
    {
        var clock = App.Clock;
        switch (wait.Kind)
        {
            case Wait.Kinds.NextFrame:
                _frames.Add(new(then, clock.Frame));
                break;
            case Wait.Kinds.EndOfFrame:
                _ends.Add(then);
                break;
            case Wait.Kinds.Seconds:
                _scaled.Add(clock.ScaledNow + wait.Duration, then);
                break;
            case Wait.Kinds.RealSeconds:
                _real.Add(clock.Now + wait.Duration, then);
                break;
            case Wait.Kinds.Until:
                // The condition is checked here for the first time. If it is true or throws, the waiting code continues in the next frame.
                bool isOver = Holds(wait.Condition!, out var failure) || failure != null;
                _frames.Add(new(then, clock.Frame, isOver ? null : wait.Condition, failure));
                break;
        }
    }

    /// <summary>Continues all code whose wait is over. Code that waited for a frame or a condition comes first, then code that waited for a time.</summary>
    public void ResumeDue()
    {
        var clock = App.Clock;
        (_frames, _framesNow) = (_framesNow, _frames);
        foreach (var waiting in _framesNow)
        {
            var failure = waiting.Failure;
            if (waiting.Since == clock.Frame || waiting.Condition is { } condition && !Holds(condition, out failure) && failure == null)
                _frames.Add(waiting);
            else
                Resume(waiting.Continue, failure);
        }
        _framesNow.Clear();
        while (_scaled.Next(clock.ScaledNow) is { } then)
            Resume(then);
        while (_real.Next(clock.Now) is { } then)
            Resume(then);
    }

    public void ResumeEndOfFrame()
    {
        (_ends, _endsNow) = (_endsNow, _ends);
        foreach (var then in _endsNow)
            Resume(then);
        _endsNow.Clear();
    }

    /// <summary>Throws the exception that the awaited condition has thrown, if any. Called by waiting code when it continues.</summary>
    public void ThrowFailure()
    {
        var failure = _failure;
        _failure = null;
        failure?.Throw();
    }

    void Resume(Action then, Exception? failure = null)
    {
        _failure = failure == null ? null : ExceptionDispatchInfo.Capture(failure);
        Guard.Run(then);
        _failure = null;
    }

    static bool Holds(Func<bool> condition, out Exception? failure)
    {
        failure = null;
        try
        {
            return condition();
        }
        catch (Exception exception)
        {
            failure = exception;
            return false;
        }
    }
}

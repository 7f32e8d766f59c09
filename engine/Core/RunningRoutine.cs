namespace Engine;

/// <summary>Steps that go on frame by frame until they end or their component is disabled.</summary>
sealed class RunningRoutine
{
    readonly List<RunningRoutine> _siblings;
    readonly Action _goOn;
    IEnumerator<Wait>? _steps;
    Component? _owner;
    bool _isStepping;

    /// <param name="steps">What to run.</param>
    /// <param name="owner">Named when a step fails.</param>
    /// <param name="siblings">The owner's running routines; this one is among them until it ends.</param>
    public RunningRoutine(IEnumerator<Wait> steps, Component owner, List<RunningRoutine> siblings)
    {
        _steps = steps;
        _owner = owner;
        _siblings = siblings;
        _goOn = GoOn;
        siblings.Add(this);
    }

    public bool HasEnded { get; private set; }

    /// <summary>Runs up to the next wait. The engine calls it again when that is over.</summary>
    public void GoOn()
    {
        if (HasEnded)
            return;
        bool waits = false;
        _isStepping = true;
        try
        {
            AppHost.Current.Waits.ThrowFailure();
            waits = _steps!.MoveNext();
        }
        catch (Exception exception)
        {
            Log.Exception(exception, _owner);
        }
        _isStepping = false;

        if (HasEnded)
            CleanUp();
        else if (waits)
            AppHost.Current.Waits.Add(_steps!.Current, _goOn);
        else
            Stop();
    }

    public void Stop()
    {
        if (HasEnded)
            return;
        HasEnded = true;
        _siblings.Remove(this);
        // A routine that stops itself is in the middle of a step: its "finally" blocks run when that step is over.
        if (!_isStepping)
            CleanUp();
    }

    void CleanUp()
    {
        Guard.Run(_steps!.Dispose, _owner);
        // Its last wait may go on for minutes, and would keep a whole scene in memory.
        (_steps, _owner) = (null, null);
    }
}

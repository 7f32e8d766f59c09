namespace Engine;

/// <summary>Runs the steps of a routine over several frames, until they end or the component that started it is disabled.</summary>
sealed class RunningRoutine
{
    readonly List<RunningRoutine> _siblings;
    readonly Action _goOn;
    IEnumerator<Wait>? _steps;
    Component? _owner;
    bool _isStepping;

    /// <param name="steps">The steps to run. Each one ends with a wait.</param>
    /// <param name="owner">The component that started the routine. It is named in the log if a step fails.</param>
    /// <param name="siblings">All running routines of the owner. This routine is in the list until it ends.</param>
    public RunningRoutine(IEnumerator<Wait> steps, Component owner, List<RunningRoutine> siblings)
    {
        _steps = steps;
        _owner = owner;
        _siblings = siblings;
        _goOn = GoOn;
        siblings.Add(this);
    }

    public bool HasEnded { get; private set; }

    /// <summary>Runs the steps up to the next wait. The engine calls this again when that wait is over.</summary>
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
        // If a routine stops itself, one of its steps is still running. The "finally" blocks then run after that step.
        if (!_isStepping)
            CleanUp();
    }

    void CleanUp()
    {
        Guard.Run(_steps!.Dispose, _owner);
        // The routine's last wait may last for minutes more. Until then, these references would keep a whole scene in memory.
        (_steps, _owner) = (null, null);
    }
}

using System.Collections;

namespace Corvane;

/// <summary>
/// Steps routines that may yield further routines, which then run first. Whoever owns the runner decides how often:
/// for what must stand still with its owner, while the routines of components follow the frames.
/// </summary>
public sealed class CoroutineRunner
{
    readonly List<CoroutineJob> _jobs = [];

    public interface ICoroutine
    {
        bool finished { get; }

        /// <summary>That routine runs next. The interrupted one goes on when it has ended.</summary>
        void Interrupt(IEnumerator routine);
    }

    /// <summary>Takes the first step at once.</summary>
    /// <param name="routine">What to run.</param>
    /// <param name="finalizer">Runs when the routine has ended.</param>
    public ICoroutine StartCoroutine(IEnumerator routine, IEnumerator? finalizer = null)
    {
        var job = new CoroutineJob();
        if (finalizer != null)
            job.Interrupt(finalizer);
        job.Interrupt(routine);
        _jobs.Add(job);
        Step(job);
        return job;
    }

    public void StopCoroutine(ICoroutine coroutine)
    {
        if (_jobs.Contains(coroutine))
            ((CoroutineJob)coroutine).Stop();
    }

    /// <summary>One step for each. Those started meanwhile have just made theirs.</summary>
    public void Update()
    {
        int count = _jobs.Count;
        for (int i = 0; i < count; i++)
            Step(_jobs[i]);
        _jobs.RemoveAll(job => job.finished);
    }

    static void Step(CoroutineJob job)
    {
        try
        {
            job.Step();
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            job.Stop();
        }
    }

    sealed class CoroutineJob : ICoroutine
    {
        readonly Stack<IEnumerator> _routines = new();

        public bool finished => _routines.Count == 0;

        public void Interrupt(IEnumerator routine) => _routines.Push(routine);

        public void Step()
        {
            while (_routines.TryPeek(out var routine))
                if (routine.MoveNext())
                {
                    if (routine.Current is not IEnumerator inner)
                        return;
                    Interrupt(inner);
                }
                else if (_routines.TryPeek(out var top) && top == routine)
                    End();
        }

        public void Stop()
        {
            while (!finished)
                End();
        }

        void End() => (_routines.Pop() as IDisposable)?.Dispose();
    }
}

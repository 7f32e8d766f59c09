using System.Collections;

namespace Corvane;

/// <summary>Runs coroutines step by step. If a coroutine yields another one, that runs to its end first.</summary>
/// <remarks>The owner decides when the steps happen, whereas the routines of components run in every frame.</remarks>
public sealed class CoroutineRunner
{
    readonly List<CoroutineJob> _jobs = [];

    public interface ICoroutine
    {
        bool finished { get; }

        /// <summary>Runs another routine first. The coroutine continues when that has ended.</summary>
        void Interrupt(IEnumerator routine);
    }

    /// <summary>Starts a coroutine and runs its first step immediately.</summary>
    /// <param name="finalizer">Another routine that runs when the first one has ended, or null.</param>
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

    /// <summary>Runs one step of each coroutine. Those that are started during the update have already run their first step.</summary>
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

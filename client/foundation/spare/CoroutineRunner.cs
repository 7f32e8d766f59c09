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
    /// <param name="finalizer">Another routine that runs after the first one, or null. It doesn't run if the coroutine is stopped or fails.</param>
    public ICoroutine StartCoroutine(IEnumerator routine, IEnumerator? finalizer = null)
    {
        var job = new CoroutineJob();
        if (finalizer != null)
            job.Interrupt(finalizer);
        job.Interrupt(routine);
        _jobs.Add(job);
        job.Step();
        return job;
    }

    /// <summary>Stops a coroutine. Does nothing if it has ended or belongs to another runner. A coroutine must not stop itself with this method.</summary>
    public void StopCoroutine(ICoroutine coroutine) => _jobs.Find(job => job == coroutine)?.Stop();

    /// <summary>Runs one step of each coroutine. Must not be called by a coroutine.</summary>
    public void Update()
    {
        int count = _jobs.Count; // Coroutines that are started during the update have already run their first step.
        for (int i = 0; i < count; i++)
            _jobs[i].Step();
        _jobs.RemoveAll(job => job.finished);
    }

    sealed class CoroutineJob : ICoroutine
    {
        /// <summary>The routines that haven't ended. The top one is running, and each of the others waits for the one above it.</summary>
        readonly Stack<IEnumerator> _routines = new();

        public bool finished => _routines.Count == 0;

        public void Interrupt(IEnumerator routine) => _routines.Push(routine);

        /// <summary>Runs the coroutine until it yields something other than a routine. If it throws an exception, logs that and stops the coroutine.</summary>
        public void Step()
        {
            try
            {
                while (_routines.TryPeek(out var routine))
                {
                    if (routine.MoveNext())
                    {
                        if (routine.Current is not IEnumerator inner)
                            return;
                        Interrupt(inner);
                    }
                    // The routine may have called Interrupt in its last step. Then another one is on top, and runs first.
                    else if (_routines.TryPeek(out var top) && top == routine)
                        End();
                }
            }
            catch (Exception failure)
            {
                Log.Exception(failure);
                Stop();
            }
        }

        /// <summary>Ends all routines, including those that are waiting. Their <c>finally</c> blocks run.</summary>
        public void Stop()
        {
            while (!finished)
                End();
        }

        void End() => (_routines.Pop() as IDisposable)?.Dispose();
    }
}

namespace Corvane.Story;

/// <summary>Plays the steps of a scenario. They form a graph: each step starts when all its parents are completed.</summary>
sealed class ScenarioGraph(IReadOnlyCollection<ScenarioStep> steps, IScenarioObserver? observer)
{
    readonly TaskCompletionSource _forceSkip = new();

    /// <summary>The steps that are in progress or have failed.</summary>
    readonly List<Task> _running = [];

    public void Skip() => _forceSkip.TrySetResult();

    /// <summary>Plays the steps until all are completed or the player skips them. If a step fails, throws its exception.</summary>
    public async Task Play()
    {
        try
        {
            while (!_forceSkip.Task.IsCompleted)
            {
                StartReadySteps();
                if (_running.Count == 0)
                    return;
                var ended = await Task.WhenAny([.. _running, _forceSkip.Task]);
                // WhenAny doesn't throw the exception of a failed step, but this does.
                await ended;
            }
        }
        finally
        {
            // After a skip or a failure, some steps are still running. They must not continue after the end of the scenario.
            foreach (var step in steps)
                step.Skip();
            // Scenarios that can be skipped run as a tutorial, which may still be waiting for a click.
            if (_forceSkip.Task.IsCompleted)
                TutorialSystem.SkipCurrentStep();
            _running.ForEach(step => LogFailure(step).Forget());
        }
    }

    /// <summary>Starts all steps whose parents are completed. If one of them completes immediately, also starts the steps that follow it.</summary>
    void StartReadySteps()
    {
        int before;
        do
        {
            before = _running.Count;
            foreach (var step in steps)
                if (step.CanStart)
                    _running.Add(ExecuteStep(step));
        }
        while (_running.Count > before && !_running.Exists(step => step.IsFaulted));
        _running.RemoveAll(step => step.IsCompletedSuccessfully);
    }

    async Task ExecuteStep(ScenarioStep step)
    {
        observer?.OnStartStep(step);
        await step.Start();
        observer?.OnCompleteStep(step);
    }

    static async Task LogFailure(Task step)
    {
        await step.Settled();
        if (!step.IsCompletedSuccessfully)
            Log.Info($"A step failed after the end of its scenario: {step.Exception?.InnerException?.Message}");
    }
}

using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Plays a scenario in the world: characters appear, walk and talk, and the camera moves. Afterwards, they disappear and the camera returns.</summary>
/// <remarks>Its steps form a graph: each starts when all its parents are completed. Scenario.Objects.cs contains the objects that they create.</remarks>
public sealed partial class Scenario
{
    static readonly PerRun<Dictionary<ScenarioData, Scenario>> ScenarioByData = new(() => new(GameItemComparer.Default));

    readonly IScenarioObserver? _observer;
    readonly Dictionary<ScenarioStepData, ScenarioStep> _stepByData = [];
    readonly Bystanders _bystanders = new();

    /// <summary>Completes when the player skips the scenario.</summary>
    readonly TaskCompletionSource _forceSkip = new();

    Scenario(ScenarioData data, IScenarioObserver? observer)
    {
        Data = data;
        _observer = observer;
        foreach (var node in data.Nodes)
            _stepByData[node] = ScenarioStep.Create(node, this);
        Bubbles = new(_objects);
    }

    /// <summary>Raised when a scenario has started or ended, also if it ended without starting. <see cref="IsActive"/> tells which.</summary>
    public readonly record struct Changed(Scenario scenario) : EventManager.IEvent;

    /// <summary>The scenarios that are playing or waiting to start.</summary>
    public static IReadOnlyCollection<ScenarioData> Active => ScenarioByData.Value.Keys;

    /// <summary>Whether a scenario is playing that shows black bars and blocks the player's input.</summary>
    public static bool IsLetterboxActive => ScenarioByData.Value.Values.Any(scenario => scenario is { IsActive: true, Data.letterbox: true });

    public ScenarioData Data { get; }

    /// <summary>Whether the steps are playing. False while the scenario waits to start.</summary>
    public bool IsActive { get; private set; }

    /// <summary>Whether the player can do nothing else during the scenario. It then runs as a tutorial, and waits until no other tutorial is running.</summary>
    public bool TutorialRequired => Data.letterbox || Steps.Any(step => step.TutorialRequired);

    /// <summary>The speech bubbles of the scenario. Steps that move the camera or let time pass close them first.</summary>
    internal SceneBubbles Bubbles { get; }

    IEnumerable<ScenarioStep> Steps => _stepByData.Values;

    /// <summary>Plays a scenario and waits for its end.</summary>
    /// <param name="lockInstance">A tutorial lock that the caller holds, and for which the scenario doesn't wait.</param>
    /// <exception cref="InvalidOperationException">The scenario is already playing or waiting to start.</exception>
    public static async Task Start(ScenarioData? data, IScenarioObserver? observer = null, TutorialSystem.LockInstance? lockInstance = null)
    {
        if (data is null)
            return;
        var playing = ScenarioByData.Value;
        if (playing.ContainsKey(data))
            throw new InvalidOperationException($"Scenario {data} already in progress");
        var scenario = playing[data] = new Scenario(data, observer);
        using var end = new Finally(() => playing.Remove(data));
        await scenario.Start(lockInstance);
    }

    /// <summary>Waits until a scenario can start, and then locks tutorials. The caller must dispose the lock after the scenario.</summary>
    /// <returns>The lock for <see cref="Start(ScenarioData, IScenarioObserver, TutorialSystem.LockInstance)"/>. Null without <paramref name="data"/>.</returns>
    public static async Task<TutorialSystem.LockInstance?> WaitForTurn(ScenarioData? data)
    {
        if (data is null)
            return null;
        var run = GameRun.Current;
        // This also waits for other scenarios that have locked tutorials.
        await TutorialSystem.WaitInactive(excluded: null);
        // A restart of the game ends the wait, too.
        return run.IsOver ? throw new ClearTutorialException() : TutorialSystem.Lock();
    }

    /// <summary>Skips the scenario that is playing between black bars. Other scenarios continue.</summary>
    public static void Skip()
    {
        foreach (var scenario in ScenarioByData.Value.Values)
            if (scenario is { IsActive: true, Data.letterbox: true })
                scenario._forceSkip.TrySetResult();
    }

    /// <summary>Skips the current scenario when the player presses the back key.</summary>
    /// <returns>Whether a scenario is playing between black bars, so that the key must do nothing else.</returns>
    public static bool TryHandleBack()
    {
        if (!IsLetterboxActive)
            return false;
        // While screens are locked, one may still be closing. The key press was probably meant for that screen, so don't skip.
        if (!ScreenController.Instance.Locked)
            Skip();
        return true;
    }

    public static Scenario? Get(ScenarioData data) => ScenarioByData.Value.GetValueOrDefault(data);

    public ScenarioStep? GetStep(ScenarioStepData data) => _stepByData.GetValueOrDefault(data);

    /// <summary>Plays the scenario, if necessary as a tutorial. If the player skips it, or if something that it needs is missing, it only ends early.</summary>
    async Task Start(TutorialSystem.LockInstance? lockIgnore)
    {
        var run = GameRun.Current;
        try
        {
            if (TutorialRequired)
                await TutorialSystem.WaitInactive(lockIgnore);
            // A restart of the game ends the wait, too.
            if (!run.IsOver)
                await (TutorialRequired ? TutorialSystem.Start(StartSteps, throwOnException: true, excluded: lockIgnore) : StartSteps());
        }
        catch (AbortScenarioException failure)
        {
            Log.Error($"Scenario aborted: {failure.Message}");
        }
        catch (SkipTutorialException failure)
        {
            Log.Info($"Scenario skipped: {failure.Message}");
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
            throw;
        }
        finally
        {
            CleanUp();
        }
    }

    /// <summary>Prepares the screen and the world, then plays all steps. <see cref="CleanUp"/> follows when the scenario's tutorial has ended.</summary>
    async Task StartSteps()
    {
        // Rewards shouldn't fly across the screen during a scenario that blocks the player.
        if (TutorialRequired)
            using (ScreenController.LockScreen())
                await DropSystem.FinishFlights();
        IsActive = true;
        EventManager.Instance.Dispatch(new Changed(this));
        _bystanders.Hide(this);
        if (TutorialRequired)
        {
            using (ScreenController.LockScreen())
                await ScreenController.Instance.CloseAllScreens();
            // Ignore a click that was meant for something else, just before the scenario started.
            ScreenController.Instance.IgnoreSecondClick().Forget();
        }
        var mainScreen = Data.letterbox ? ScreenController.Instance.GetTopScreen<MainScreen>() : null;
        mainScreen?.SetLetterBox(Data.assetName);
        // Remove the black bars before the scenario's tutorial ends, because the counters appear at that moment.
        using var letterbox = new Finally(() => mainScreen.Alive()?.SetDefaultState());
        foreach (var step in Steps)
            step.OnScenarioStart();
        _observer?.OnScenarioStart();
        ScreenController.Instance.AcceptClicks();
        await PlayAndReturnCamera();
    }

    /// <summary>Undoes what the scenario has changed in the world. Also called if it has failed or never started.</summary>
    void CleanUp()
    {
        foreach (var step in Steps)
            Guard.Run(step.OnScenarioFinish);
        ClearStage();
        _bystanders.ShowAgain();
        IsActive = false;
        EventManager.Instance.Dispatch(new Changed(this));
        _observer?.OnScenarioFinish();
    }

    /// <summary>Plays all steps. If they have moved the camera, moves it back afterwards.</summary>
    async Task PlayAndReturnCamera()
    {
        // Null if the player has just logged out. The steps must fail then, so that the scenario doesn't count as played.
        var camera = WorldController.Instance?.CameraController;
        var (focus, size) = camera == null ? default : (camera.WorldFocus, camera.Size);
        try
        {
            await PlayGraph();
        }
        finally
        {
            Bubbles.CloseAll();
            bool hasMoved = Steps.Any(step => step is MoveCameraStep { State: not ScenarioStepState.NotStarted });
            if (hasMoved && camera != null && WorldController.Instance?.CameraController == camera)
                await camera.MoveCameraTo(focus, size);
        }
    }

    async Task PlayGraph()
    {
        var running = new List<Task>();
        try
        {
            while (!_forceSkip.Task.IsCompleted)
            {
                StartReadySteps(running);
                _ = running.RemoveAll(step => step.IsCompletedSuccessfully);
                if (running.Count == 0)
                    return;
                var first = await Task.WhenAny([.. running, _forceSkip.Task]);
                await first;
            }
        }
        finally
        {
            // After a skip or a failure, some steps are still running. They must not continue after the end of the scenario.
            foreach (var step in Steps)
                step.Skip();
            if (_forceSkip.Task.IsCompleted && TutorialRequired)
                TutorialSystem.SkipCurrentStep();
            running.ForEach(step => Observe(step).Forget());
        }
    }

    /// <summary>Starts all steps whose parents are completed. If one of them completes immediately, also starts the steps that follow it.</summary>
    void StartReadySteps(List<Task> running)
    {
        int before;
        do
        {
            before = running.Count;
            running.AddRange(Steps.Where(step => step.CanStart).Select(ExecuteStep));
        }
        while (running.Count > before && !running.Exists(step => step.IsFaulted));
    }

    async Task ExecuteStep(ScenarioStep step)
    {
        _observer?.OnStartStep(step);
        await step.Start();
        _observer?.OnCompleteStep(step);
    }

    /// <summary>Waits for a step that is still running after the end of the scenario, and only logs its exception.</summary>
    static async Task Observe(Task step)
    {
        await step.Settled();
        if (!step.IsCompletedSuccessfully)
            Log.Info($"A step failed after the end of its scenario: {step.Exception?.InnerException?.Message}");
    }
}

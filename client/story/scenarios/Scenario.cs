using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Plays a scenario in the world: characters appear, walk and talk, and the camera moves. Afterwards, they disappear and the camera returns.</summary>
/// <remarks>Scenario.Active.cs starts and skips scenarios. Scenario.Objects.cs contains the characters and objects that the steps create.</remarks>
public sealed partial class Scenario
{
    readonly IScenarioObserver? _observer;
    readonly Dictionary<ScenarioStepData, ScenarioStep> _stepByData = [];
    readonly ScenarioGraph _graph;
    readonly Bystanders _bystanders = new();

    Scenario(ScenarioData data, IScenarioObserver? observer)
    {
        Data = data;
        _observer = observer;
        foreach (var node in data.Nodes)
            _stepByData[node] = ScenarioStepFactory.Create(node, this);
        _graph = new(_stepByData.Values, observer);
        Bubbles = new(_objects);
    }

    /// <summary>Raised when a scenario has started or ended, also if it ended without starting. <see cref="IsActive"/> tells which.</summary>
    public readonly record struct Changed(Scenario scenario) : EventManager.IEvent;

    public ScenarioData Data { get; }

    /// <summary>Whether the steps are playing. False while the scenario waits to start.</summary>
    public bool IsActive { get; private set; }

    /// <summary>Whether the player can do nothing else during the scenario. It then runs as a tutorial, and waits until no other tutorial is running.</summary>
    public bool TutorialRequired => Data.letterbox || Steps.Any(step => step.TutorialRequired);

    /// <summary>The speech bubbles of the scenario. Steps that move the camera or let time pass close them first.</summary>
    internal SceneBubbles Bubbles { get; }

    IEnumerable<ScenarioStep> Steps => _stepByData.Values;

    public ScenarioStep? GetStep(ScenarioStepData data) => _stepByData.GetValueOrDefault(data);

    /// <summary>Plays the scenario. If the player skips it, or if something that it needs is missing, it only ends early.</summary>
    /// <param name="lockIgnore">A tutorial lock of the caller, for which the scenario doesn't wait.</param>
    async Task Start(TutorialSystem.LockInstance? lockIgnore)
    {
        try
        {
            await (TutorialRequired ? StartAsTutorial(lockIgnore) : StartSteps());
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

    async Task StartAsTutorial(TutorialSystem.LockInstance? lockIgnore)
    {
        var run = GameRun.Current;
        await TutorialSystem.WaitInactive(lockIgnore);
        // A restart of the game ends the wait, too.
        if (!run.IsOver)
            await TutorialSystem.Start(StartSteps, throwOnException: true, excluded: lockIgnore);
    }

    /// <summary>Prepares the screen and the world, then plays all steps.</summary>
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
            await CloseScreens();
        // The black bars disappear before the scenario's tutorial ends, because the counters appear at that moment.
        using var letterbox = ShowLetterbox();
        foreach (var step in Steps)
            step.OnScenarioStart();
        _observer?.OnScenarioStart();
        ScreenController.Instance.AcceptClicks();
        await PlayAndReturnCamera();
    }

    static async Task CloseScreens()
    {
        using (ScreenController.LockScreen())
            await ScreenController.Instance.CloseAllScreens();
        // Ignore a click that was meant for something else, just before the scenario started.
        ScreenController.Instance.IgnoreSecondClick().Forget();
    }

    /// <summary>Shows black bars until the result is disposed, if the scenario has them.</summary>
    Finally ShowLetterbox()
    {
        var mainScreen = Data.letterbox ? ScreenController.Instance.GetTopScreen<MainScreen>() : null;
        mainScreen?.SetLetterBox(Data.assetName);
        return new(() => mainScreen.Alive()?.SetDefaultState());
    }

    async Task PlayAndReturnCamera()
    {
        // Null if the player has just logged out. The steps must fail then, so that the scenario doesn't count as played.
        var camera = WorldController.Instance?.CameraController;
        var (focus, size) = camera == null ? default : (camera.WorldFocus, camera.Size);
        try
        {
            await _graph.Play();
        }
        finally
        {
            Bubbles.CloseAll();
            bool hasMoved = Steps.Any(step => step is MoveCameraStep { State: not ScenarioStepState.NotStarted });
            if (hasMoved && camera != null && WorldController.Instance?.CameraController == camera)
                await camera.MoveCameraTo(focus, size);
        }
    }

    /// <summary>Cleans up after the scenario, even if it has failed or never started.</summary>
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
}

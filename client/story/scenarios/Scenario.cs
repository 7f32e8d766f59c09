using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Plays a scenario in the world: characters appear, walk and talk, and the camera moves. Afterwards, they disappear and the camera returns.</summary>
/// <remarks>The steps of a scenario form a graph: a step starts when all its parents are completed.</remarks>
public sealed class Scenario
{
    /// <summary>During a scenario, other people within this distance of its characters are hidden. In world units.</summary>
    const float FreeRadius = 1.5f;

    static readonly PerRun<Dictionary<ScenarioData, Scenario>> ScenarioByData = new(() => new(GameItemComparer.Default));

    readonly IScenarioObserver? _observer;
    readonly TutorialSystem.LockInstance? _lockIgnore;
    readonly Dictionary<ScenarioStepData, ScenarioStep> _stepByData = [];
    readonly List<SceneObject> _objects = [];
    readonly Dictionary<string, SceneObject> _savedObjectsByName = [];
    readonly CharacterData[] _usedCharacters;
    readonly List<MovableEntityBehaviour> _hidden = [];
    readonly List<SceneBubble> _bubbles = [];
    readonly TaskCompletionSource _forceSkip = new();
    MainScreen? _mainScreen;

    /// <summary>Whether all steps have ended or the scenario was skipped. Objects that finish loading after that are destroyed.</summary>
    bool _isOver;

    Scenario(ScenarioData data, IScenarioObserver? observer, TutorialSystem.LockInstance? lockIgnore)
    {
        (Data, _observer, _lockIgnore) = (data, observer, lockIgnore);
        foreach (var node in data.Nodes)
            _stepByData[node] = ScenarioStep.Create(node, this);
        _usedCharacters = [.. data.Nodes.OfType<IScenarioVarHolder>()
            .SelectMany(node => node.ScenarioVars)
            .OfType<CharacterVar>()
            .Select(who => who.value)
            .OfType<CharacterData>()];
    }

    /// <summary>Raised when a scenario has started or ended. <see cref="IsActive"/> tells which.</summary>
    public readonly record struct Changed(Scenario scenario) : EventManager.IEvent;

    /// <summary>The scenarios that are playing or waiting to start.</summary>
    public static IReadOnlyCollection<ScenarioData> Active => ScenarioByData.Value.Keys;

    /// <summary>Whether a scenario is playing that shows black bars and blocks the player's input.</summary>
    public static bool IsLetterboxActive => ScenarioByData.Value.Values.Any(scenario => scenario is { IsActive: true, Data.letterbox: true });

    public ScenarioData Data { get; }

    /// <summary>Whether the steps are playing. False while the scenario waits to start.</summary>
    public bool IsActive { get; private set; }

    /// <summary>Whether the player can do nothing else during the scenario. It then runs as a tutorial, and waits until no other tutorial is running.</summary>
    public bool TutorialRequired => Data.letterbox || _stepByData.Values.Any(step => step.TutorialRequired);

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
        var scenario = playing[data] = new Scenario(data, observer, lockInstance);
        using var end = new Finally(() => playing.Remove(data));
        await scenario.Start();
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

    public bool HasCharacter(CharacterData character) => _usedCharacters.Contains(character);

    public ScenarioStep? GetStep(ScenarioStepData data) => _stepByData.GetValueOrDefault(data);

    public SceneObject? GetObject(SavedScenarioVar saved) => _savedObjectsByName.GetValueOrDefault(saved.name).Alive();

    public T? GetObject<T>(SavedScenarioVar saved) where T : class => GetObject(saved)?.Get<T>();

    /// <summary>Returns the object that an earlier step has saved in the variable, or creates the object that the variable describes.</summary>
    /// <returns>The object. Null if the saved one no longer exists, or if the new one can't be created.</returns>
    public async Task<SceneObject?> GetObject(ScenarioVar variable)
    {
        if (variable.useSaved)
            return _savedObjectsByName.GetValueOrDefault(variable.name).Alive();
        var made = variable switch
        {
            CharacterVar { value: { } character } when !character.view.IsNull() && GameSceneMovables.Get() is { } movables =>
                (await movables.SpawnEntity(character)).Object,
            PrefabVar prefab => await Build(prefab.value.guid),
            _ => null,
        };
        if (made == null)
            return null;
        if (_isOver)
        {
            // The scenario ended while the object was loading.
            made.Destroy();
            return null;
        }
        _objects.Add(made);
        if (variable.IsSaved)
            _savedObjectsByName.Add(variable.name, made);
        return made;
    }

    public async Task<T?> GetObject<T>(ScenarioVar variable) where T : class => (await GetObject(variable))?.Get<T>();

    public void DestroyObject(SavedScenarioVar saved)
    {
        if (_savedObjectsByName.Remove(saved.name, out var thing))
            Destroy(thing);
    }

    public void DestroyObject(ScenarioVar variable, SceneObject thing)
    {
        if (variable.IsSaved)
            _savedObjectsByName.Remove(variable.name);
        Destroy(thing);
    }

    /// <summary>Adds a speech bubble and closes the previous one, unless it belongs to another character and both fit side by side.</summary>
    internal void AddBubble(SceneBubble bubble)
    {
        bubble.MakeRoomFor([
            .. _objects.Where(thing => !thing.IsDestroyed && thing != bubble.Speaker.Object).Select(FindFace).OfType<RectF>(),
            .. StoriesData.Instance!.chapters.Where(chapter => chapter.lantern != default).Select(chapter => FindLight(ScenarioStep.ToWorld(chapter.lantern)))
        ]);
        foreach (var earlier in _bubbles.ToArray())
            if (_bubbles.Count > 1
                || earlier.Speaker == bubble.Speaker
                || earlier.Overlaps(bubble)
                || FindFace(bubble.Speaker.Object) is { } face && earlier.Hides(face))
                CloseBubble(earlier);
        _bubbles.Add(bubble);
    }

    /// <summary>Closes all speech bubbles. Steps that move the camera or let time pass call this first.</summary>
    internal void CloseBubbles()
    {
        while (_bubbles.Count > 0)
            CloseBubble(_bubbles[0]);
    }

    void CloseBubble(SceneBubble bubble)
    {
        _bubbles.Remove(bubble);
        bubble.Alive()?.Close();
    }

    static async Task<SceneObject?> Build(string template)
    {
        if (WorldController.Instance?.CurrentScene is not { } scene)
            return null;
        var thing = await App.Assets.BuildAsync(template);
        if (scene.IsDestroyed)
        {
            thing.Destroy();
            return null;
        }
        thing.Rotation = Quaternion.Identity;
        // A model needs an EntityView, which plays its animations.
        return scene.Object.AddChild(thing.GetBelow<ModelParts>() == null ? thing : new EntityView(thing).Object);
    }

    void Destroy(SceneObject thing)
    {
        _objects.Remove(thing);
        thing.Alive()?.Destroy();
    }

    async Task Start()
    {
        var run = GameRun.Current;
        try
        {
            if (TutorialRequired)
            {
                await TutorialSystem.WaitInactive(_lockIgnore);
                // A restart of the game ends the wait, too.
                if (run.IsOver)
                    return;
                await TutorialSystem.Start(StartSteps, throwOnException: true, excluded: _lockIgnore);
            }
            else
                await StartSteps();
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

    /// <summary>Removes all that the scenario has added to the world, and shows the hidden people again. Runs after every end, even an exception.</summary>
    void CleanUp()
    {
        _mainScreen.Alive()?.SetDefaultState();
        CloseBubbles();
        foreach (var step in _stepByData.Values)
            Guard.Run(step.OnScenarioFinish);
        foreach (var thing in _objects)
            thing.Alive()?.Destroy();
        foreach (var other in _hidden)
            other.Alive()?.SetVisible(true);
        IsActive = false;
        EventManager.Instance.Dispatch(new Changed(this));
        _observer?.OnScenarioFinish();
    }

    async Task StartSteps()
    {
        // Rewards shouldn't fly across the screen during a scenario that blocks the player.
        if (TutorialRequired)
            using (ScreenController.LockScreen())
                await DropSystem.FinishFlights();
        IsActive = true;
        EventManager.Instance.Dispatch(new Changed(this));
        HideBystanders();
        if (TutorialRequired)
        {
            using (ScreenController.LockScreen())
                await ScreenController.Instance.CloseAllScreens();
            if (Data.letterbox)
            {
                _mainScreen = ScreenController.Instance.GetTopScreen<MainScreen>();
                _mainScreen?.SetLetterBox(Data.assetName);
            }
            // Ignore a click that was meant for something else, just before the scenario started.
            ScreenController.Instance.IgnoreSecondClick().Forget();
        }
        var view = WorldController.Instance?.CameraController is { } camera ? (camera, camera.WorldFocus, camera.Size) : default;
        foreach (var step in _stepByData.Values)
            step.OnScenarioStart();
        _observer?.OnScenarioStart();
        ScreenController.Instance.AcceptClicks();
        try
        {
            await PlayGraph();
        }
        finally
        {
            CloseBubbles();
            if (_stepByData.Values.Any(step => step is MoveCameraStep { State: not ScenarioStepState.NotStarted })
                && WorldController.Instance?.CameraController == view.camera)
                await view.camera!.MoveCameraTo(view.WorldFocus, view.Size);
            // Remove the black bars before the scenario's tutorial ends, because the counters appear at that moment.
            _mainScreen.Alive()?.SetDefaultState();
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
            _isOver = true;
            // After a skip or a failure, some steps are still running. They must not continue after the end of the scenario.
            foreach (var step in _stepByData.Values)
                step.Skip();
            if (_forceSkip.Task.IsCompleted && TutorialRequired)
                TutorialSystem.SkipCurrentStep();
            running.ForEach(step => Observe(step).Forget());
        }
    }

    /// <summary>Starts all steps whose parents are completed. If one of them completes immediately, also starts the steps that follow it.</summary>
    void StartReadySteps(List<Task> running)
    {
        bool isAnyNew;
        do
        {
            isAnyNew = false;
            foreach (var step in _stepByData.Values)
            {
                if (!step.CanStart)
                    continue;
                running.Add(ExecuteStep(step));
                isAnyNew = true;
            }
        }
        while (isAnyNew && !running.Exists(step => step.IsFaulted));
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
        try
        {
            await step;
        }
        catch (Exception failure)
        {
            Log.Info($"A step failed after the end of its scenario: {failure.Message}");
        }
    }

    /// <summary>Returns the screen area that speech bubbles shouldn't hide: a character's upper half, or a lantern's light. Null for other objects.</summary>
    static RectF? FindFace(SceneObject thing)
    {
        if (thing.Get<CharacterBehaviour>() is not { } person)
            return thing.Get<LanternGlow>() == null ? null : FindLight(thing.WorldPosition);
        float height = person.Bounds.Max.Y * thing.Scale.Y;
        return FindArea(thing.WorldPosition, height / 2, height);
    }

    /// <summary>Returns the area of a lantern's light on the screen, whether it is lit or not.</summary>
    static RectF FindLight(Vector3 position) => FindArea(position, -.3f, .3f);

    static RectF FindArea(Vector3 position, float low, float high)
    {
        var world = WorldController.Instance!;
        Vector2 bottom = world.WorldToScreenPos(position + new Vector3(0, low, 0)), top = world.WorldToScreenPos(position + new Vector3(0, high, 0));
        var half = new Vector2((top.Y - bottom.Y) / 2, 0);
        return RectF.FromCorners(bottom - half, top + half);
    }

    /// <summary>Hides people in the world who appear in the scenario themselves, or who would stand too close to its characters.</summary>
    void HideBystanders()
    {
        if (WorldController.Instance?.CurrentScene is not { } scene)
            return;
        var marks = Data.Nodes.SelectMany(node => node switch
        {
            SpawnCharacterStepData spawn => spawn.positions,
            MoveCharacterStepData move => move.positions,
            _ => [],
        }).Select(ScenarioStep.ToWorld).ToArray();
        // Include inactive people: they may be hidden only for a moment, and would come back during the scenario.
        foreach (var person in scene.Object.AllBelow<CharacterBehaviour>(inactive: true))
        {
            if (!HasCharacter(person.data) && !Array.Exists(marks, mark => Vector3.Distance(mark, person.Object.WorldPosition) < FreeRadius))
                continue;
            person.SetVisible(false);
            _hidden.Add(person);
        }
    }
}

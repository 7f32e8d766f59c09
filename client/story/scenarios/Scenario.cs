using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Story;

/// <summary>A scene that plays in the world: people come, walk and talk, and the camera follows them. When it ends, everything is as it was.</summary>
/// <remarks>Its script is a graph: a step begins when all its parents are done.</remarks>
public sealed class Scenario
{
    /// <summary>Who stands nearer to those who play leaves meanwhile.</summary>
    const float Elbowroom = 1.5f;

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

    /// <summary>Nothing more comes onto the stage.</summary>
    bool _isOver;

    Scenario(ScenarioData data, IScenarioObserver? observer, TutorialSystem.LockInstance? lockIgnore)
    {
        (Data, _observer, _lockIgnore) = (data, observer, lockIgnore);
        foreach (var node in data.Nodes)
            _stepByData[node] = ScenarioStep.Create(node, this);
        _usedCharacters = [.. data.Nodes.OfType<IScenarioVarHolder>().SelectMany(node => node.ScenarioVars).OfType<CharacterVar>().Select(who => who.value).OfType<CharacterData>()];
    }

    /// <summary>It has begun or ended.</summary>
    public readonly record struct Changed(Scenario scenario) : EventManager.IEvent;

    /// <summary>Those that play, or wait for their turn.</summary>
    public static IReadOnlyCollection<ScenarioData> Active => ScenarioByData.Value.Keys;

    /// <summary>One plays between bars, and the town is its stage.</summary>
    public static bool IsBetweenBars => ScenarioByData.Value.Values.Any(scenario => scenario is { IsActive: true, Data.letterbox: true });

    public ScenarioData Data { get; }

    /// <summary>Its steps are being played.</summary>
    public bool IsActive { get; private set; }

    /// <summary>Nothing but the scene answers the player meanwhile.</summary>
    public bool TutorialRequired => Data.letterbox || _stepByData.Values.Any(step => step.TutorialRequired);

    /// <summary>Plays a scene to its end. None is over at once.</summary>
    /// <param name="data">Its script.</param>
    /// <param name="observer">Is told of each step.</param>
    /// <param name="lockInstance">A lock of the caller's own, which doesn't keep the scene from playing.</param>
    /// <exception cref="InvalidOperationException">It plays already.</exception>
    public static async Task Start(ScenarioData? data, IScenarioObserver? observer = null, TutorialSystem.LockInstance? lockInstance = null)
    {
        if (data is null)
            return;
        var playing = ScenarioByData.Value;
        if (playing.ContainsKey(data))
            throw new InvalidOperationException($"Scenario {data} already in progress");
        var scenario = playing[data] = new Scenario(data, observer, lockInstance);
        try
        {
            await scenario.Start();
        }
        finally
        {
            playing.Remove(data);
        }
    }

    /// <summary>Waits until a scene may begin. From then on no lesson starts until the lock is disposed: for scenes after which a window opens.</summary>
    /// <returns>For <see cref="Start(ScenarioData, IScenarioObserver, TutorialSystem.LockInstance)"/>. Null if there is no scene.</returns>
    public static async Task<TutorialSystem.LockInstance?> WaitForTurn(ScenarioData? data)
    {
        if (data is null)
            return null;
        var run = GameRun.Current;
        // Of several that wait, the first keeps the others waiting.
        await TutorialSystem.WaitInactive(excluded: null);
        // Its turn came because the game restarts.
        return run.IsOver ? throw new ClearTutorialException() : TutorialSystem.Lock();
    }

    /// <summary>The player has seen enough of what plays between bars.</summary>
    public static void Skip()
    {
        foreach (var scenario in ScenarioByData.Value.Values)
            if (scenario is { IsActive: true, Data.letterbox: true })
                scenario._forceSkip.TrySetResult();
    }

    /// <summary>Skips the one that plays, if it may be skipped.</summary>
    /// <returns>Whether there was one.</returns>
    public static bool TryHandleBack()
    {
        if (!IsBetweenBars)
            return false;
        // Whoever has just closed a window with it doesn't mean the scene.
        if (!ScreenController.Instance.Locked)
            Skip();
        return true;
    }

    public static Scenario? Get(ScenarioData data) => ScenarioByData.Value.GetValueOrDefault(data);

    public bool HasCharacter(CharacterData character) => _usedCharacters.Contains(character);

    public ScenarioStep? GetStep(ScenarioStepData data) => _stepByData.GetValueOrDefault(data);

    public SceneObject? GetObject(SavedScenarioVar saved) => _savedObjectsByName.GetValueOrDefault(saved.name).Alive();

    public T? GetObject<T>(SavedScenarioVar saved) where T : class => GetObject(saved)?.Get<T>();

    /// <summary>What the variable names: it is made, or was saved by an earlier step.</summary>
    public async Task<SceneObject?> GetObject(ScenarioVar variable)
    {
        if (variable.useSaved)
            return _savedObjectsByName.GetValueOrDefault(variable.name).Alive();
        var made = variable switch
        {
            CharacterVar { value: { } character } when !character.view.IsNull() && GameSceneMovables.Get() is { } movables => (await movables.SpawnEntity(character)).Object,
            PrefabVar prefab => await Build(prefab.value.guid),
            _ => null,
        };
        if (made == null)
            return null;
        if (_isOver)
        {
            // The scene ended while it was loaded.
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

    /// <summary>Somebody speaks. What another one said before stays, if it lies beside it.</summary>
    internal void AddBubble(SceneBubble bubble)
    {
        bubble.MakeRoomFor([
            .. _objects.Where(thing => !thing.IsDestroyed && thing != bubble.Speaker.Object).Select(FindFace).OfType<RectF>(),
            .. StoriesData.Instance!.chapters.Where(chapter => chapter.lantern != default).Select(chapter => FindLight(ScenarioStep.ToWorld(chapter.lantern)))]);
        foreach (var earlier in _bubbles.ToArray())
            if (_bubbles.Count > 1 || earlier.Speaker == bubble.Speaker || earlier.Overlaps(bubble) || FindFace(bubble.Speaker.Object) is { } face && earlier.Hides(face))
                CloseBubble(earlier);
        _bubbles.Add(bubble);
    }

    /// <summary>Something else happens, and the words are over.</summary>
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
        // A model moves as it does anywhere in the world.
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
                // Its turn came because the game restarts.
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

    /// <summary>Comes after every end, whatever has gone wrong.</summary>
    void CleanUp()
    {
        _mainScreen.Alive()?.SetDefaultState();
        CloseBubbles();
        foreach (var step in _stepByData.Values)
            Finish(step);
        foreach (var thing in _objects)
            thing.Alive()?.Destroy();
        foreach (var other in _hidden)
            other.Alive()?.SetVisible(true);
        IsActive = false;
        EventManager.Instance.Dispatch(new Changed(this));
        _observer?.OnScenarioFinish();
    }

    /// <summary>Whatever goes wrong there, the others have their turn.</summary>
    static void Finish(ScenarioStep step)
    {
        try
        {
            step.OnScenarioFinish();
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
        }
    }

    async Task StartSteps()
    {
        // They would fly through the picture.
        if (TutorialRequired)
            using (ScreenController.LockScreen())
                await DropSystem.Land();
        IsActive = true;
        EventManager.Instance.Dispatch(new Changed(this));
        ClearStage();
        if (TutorialRequired)
        {
            using (ScreenController.LockScreen())
                await ScreenController.Instance.CloseAllScreens();
            if (Data.letterbox)
            {
                _mainScreen = ScreenController.Instance.GetTopScreen<MainScreen>();
                _mainScreen?.SetLetterBox(Data.assetName);
            }
            // It comes by itself, while the player clicks on something else.
            ScreenController.Instance.IgnoreSecondClick().Forget();
        }
        var view = WorldController.Instance?.CameraController is { } camera ? (camera, camera.WorldFocus, camera.Size) : default;
        foreach (var step in _stepByData.Values)
            step.OnScenarioStart();
        _observer?.OnScenarioStart();
        ScreenController.Instance.Arrive();
        try
        {
            await PlayGraph();
        }
        finally
        {
            CloseBubbles();
            if (_stepByData.Values.Any(step => step is MoveCameraStep { State: not ScenarioStepState.NotStarted }) && WorldController.Instance?.CameraController == view.camera)
                await view.camera!.MoveCameraTo(view.WorldFocus, view.Size);
            // Before the tutorial ends, which brings the counters back.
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
            // Skipped, or one of them has failed. The others must not go on in a scene that is over.
            foreach (var step in _stepByData.Values)
                step.Skip();
            if (_forceSkip.Task.IsCompleted && TutorialRequired)
                TutorialSystem.SkipCurrentStep();
            running.ForEach(step => Observe(step).Forget());
        }
    }

    /// <summary>What is over at once lets its children begin at once.</summary>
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

    /// <summary>Nobody waits for them any more: what they still have to say is of no use.</summary>
    static async Task Observe(Task step)
    {
        try
        {
            await step;
        }
        catch (Exception failure)
        {
            Log.Info($"A step of a scene that is over: {failure.Message}");
        }
    }

    /// <summary>Where the player looks: at the upper half of somebody, or at a light. On the screen.</summary>
    static RectF? FindFace(SceneObject thing)
    {
        if (thing.Get<CharacterBehaviour>() is not { } person)
            return thing.Get<LanternGlow>() == null ? null : FindLight(thing.WorldPosition);
        float height = person.Bounds.Max.Y * thing.Scale.Y;
        return FindArea(thing.WorldPosition, height / 2, height);
    }

    /// <summary>Of a lantern, whether it burns or not.</summary>
    static RectF FindLight(Vector3 place) => FindArea(place, -.3f, .3f);

    static RectF FindArea(Vector3 place, float low, float high)
    {
        var world = WorldController.Instance!;
        Vector2 bottom = world.WorldToScreenPos(place + new Vector3(0, low, 0)), top = world.WorldToScreenPos(place + new Vector3(0, high, 0));
        var half = new Vector2((top.Y - bottom.Y) / 2, 0);
        return RectF.FromCorners(bottom - half, top + half);
    }

    /// <summary>Nobody is at two places, and nobody looks over the shoulders of those who play.</summary>
    void ClearStage()
    {
        if (WorldController.Instance?.CurrentScene is not { } scene)
            return;
        var marks = Data.Nodes.SelectMany(node => node switch
        {
            SpawnCharacterStepData spawn => spawn.positions,
            MoveCharacterStepData move => move.positions,
            _ => [],
        }).Select(ScenarioStep.ToWorld).ToArray();
        // Also who has faded out only for a remark, and is about to come back.
        foreach (var person in scene.Object.AllBelow<CharacterBehaviour>(inactive: true))
        {
            if (!HasCharacter(person.data) && !Array.Exists(marks, mark => Vector3.Distance(mark, person.Object.WorldPosition) < Elbowroom))
                continue;
            person.SetVisible(false);
            _hidden.Add(person);
        }
    }
}

namespace Engine;

/// <summary>Owns all services of the app and runs its frames. <see cref="AppLoop"/> drives it in the game, <see cref="Testing.TestApp"/> in tests.</summary>
sealed class AppHost : IDisposable
{
    const string NoApp = "No app is running. App.Run starts one, in tests TestApp.Start.";

    static AppHost? s_current;

    readonly Thread _thread = Thread.CurrentThread;
    readonly MainThreadContext _tasks;
    readonly SynchronizationContext? _contextBefore = SynchronizationContext.Current;

    /// <summary>Opens the window and starts all services. This instance is the <see cref="Current"/> one until it is disposed.</summary>
    public AppHost(AppOptions options, WindowKind kind)
    {
        if (s_current != null)
            throw new InvalidOperationException("An app is running already in this process.");
        _tasks = new MainThreadContext(options.TaskBudget);
        Options = options;
        s_current = this;
        SynchronizationContext.SetSynchronizationContext(_tasks);
        try
        {
            Window = new Window(options, kind);
            Pointers = new Pointers();
            Events = new EventQueue(this);
            Picking = new Picking();
            Graphics = new Graphics();
            Layout = new LayoutQueue();
            Sound = new SoundMixer(isSilent: kind != WindowKind.Visible);
            Platform = new Platform(options, Window);
            Window.RestoreFullScreen(Platform.Settings);
            Debug = new DebugTools();
            Assets = new AssetStore(options.TemplateAssemblies);
            if (Window.Gl is { } gl)
                Graphics.Start(gl);
            Assets.MountContent(options.ContentFolder);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>The host of the running app. Throws on other threads than the main thread, and if no app is running.</summary>
    public static AppHost Current
    {
        get
        {
            var host = s_current;
            // Only the main thread has this synchronization context. But test runners can replace it, so Enter then checks the thread itself.
            return host != null && SynchronizationContext.Current == host._tasks ? host : Enter(host);
        }
    }

    /// <summary>Like <see cref="Current"/>, but null if no app is running.</summary>
    public static AppHost? CurrentOrNone => s_current == null ? null : Current;

    public static bool IsMainThread => s_current is { } host && host._thread == Thread.CurrentThread;

    public AppOptions Options { get; }
    public Clock Clock { get; } = new();
    public Waits Waits { get; } = new();
    public LifeCycle LifeCycle { get; } = new();
    public TweenList Tweens { get; } = new();
    public AnimationList Animations { get; } = new();
    public Input Input { get; } = new();
    public SceneList Scenes { get; } = new();
    public Window Window { get; } = null!;
    public EventQueue Events { get; } = null!;
    public Pointers Pointers { get; } = null!;
    public Picking Picking { get; } = null!;
    public Graphics Graphics { get; } = null!;
    public LayoutQueue Layout { get; } = null!;
    public SoundMixer Sound { get; } = null!;
    public Platform Platform { get; } = null!;
    public DebugTools Debug { get; } = null!;
    public AssetStore Assets { get; } = null!;

    public float TaskBudget { get => _tasks.Budget; set => _tasks.Budget = value; }
    public bool HasQuit { get; private set; }
    public int ExitCode { get; private set; }

    /// <summary>Runs one frame, in the order that is documented at <see cref="App"/>.</summary>
    /// <param name="seconds">The time since the last frame.</param>
    /// <param name="systemTime">The time at which the frame begins, in nanoseconds, on the clock that the system uses for its events.</param>
    public void RunFrame(double seconds, ulong systemTime)
    {
        Clock.Step(seconds);
        Input.BeginFrame();
        Events.HandleAll(systemTime);
        Pointers.Update();
        _tasks.Pump();
        LifeCycle.Update();
        Waits.ResumeDue();
        Tweens.Step(Clock);
        Animations.Step();
        LifeCycle.LateUpdate();
        Tweens.StartNew();
        Pointers.EndLostDrags();
        Sound.Update(Clock);
        Debug.Update();
        Layout.Run();
        if (Graphics.DrawFrame())
            Window.Swap();
        Waits.ResumeEndOfFrame();
        LifeCycle.DestroyMarked();
        Platform.Settings.SaveChanges(Clock.Now);
    }

    public void Quit(int exitCode)
    {
        if (HasQuit)
            return;
        HasQuit = true;
        ExitCode = exitCode;
    }

    /// <summary>Throws if an app is running and this isn't its main thread. Without an app, any thread may build trees.</summary>
    public static void CheckThread()
    {
        if (s_current != null)
            _ = Current;
    }

    public static void Post(Action action)
    {
        if (s_current is not { } host)
            throw new InvalidOperationException(NoApp);
        host._tasks.Post(static action => ((Action)action!)(), action);
    }

    /// <summary>Destroys all scenes and closes all services. The window is closed last.</summary>
    public void Dispose()
    {
        if (s_current != this)
            return;
        if (Assets != null)
        {
            App.Quitting.Raise();
            Scenes.DestroyAll();
            LifeCycle.DestroyMarked();
            Platform.Settings.Close();
            Assets.CloseAll();
            Sound.Dispose();
            Debug.Dispose();
            Layout.Dispose();
            Graphics.Stop();
        }
        App.ForgetListeners();
        Window?.Dispose();
        s_current = null;
        SynchronizationContext.SetSynchronizationContext(_contextBefore);
    }

    static AppHost Enter(AppHost? host)
    {
        if (host == null)
            throw new InvalidOperationException(NoApp);
        if (host._thread != Thread.CurrentThread)
            throw new InvalidOperationException("The engine can only be used on the main thread. Use App.Post to run code there.");
        // Test runners replace the synchronization context between the constructor of a test class and the test method, so this sets it again.
        SynchronizationContext.SetSynchronizationContext(host._tasks);
        return host;
    }
}

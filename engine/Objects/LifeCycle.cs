namespace Engine;

/// <summary>Calls the hooks of components in the order that is documented at <see cref="Component"/>.</summary>
/// <remarks>Hooks may change the tree while it is being walked. If a list has changed, the walk starts again at its beginning.
/// Each component remembers which of its hooks have already run.</remarks>
sealed class LifeCycle
{
    static readonly Action<Component> Create = component => component.EnsureCreated(),
        Refresh = component => component.RunDueHooks(),
        End = component => component.EnsureEnded();

    readonly UpdateList<IUpdate> _updates = new(component => component.Update());
    readonly UpdateList<ILateUpdate> _lateUpdates = new(component => component.LateUpdate());
    readonly UpdateList<IEditable> _editorUpdates = new(component => component.EditorUpdate());
    readonly List<(Component Component, int Run)> _enabled = [];
    readonly Queue<IDestroyable> _destroyed = [];

    /// <summary>Calls the due hooks, such as <c>OnEnable</c>, of an object and its descendants after the object was moved, activated or deactivated.</summary>
    public static void RunDueHooks(SceneObject branch)
    {
        bool live = branch.ShouldBeLive;
        if (live == branch.IsLive)
            return;
        branch.MarkLive(live);
        if (live)
            Walk(branch, live: true, childrenFirst: false, Create);
        Walk(branch, live, childrenFirst: !live, Refresh);
    }

    /// <summary>Adds a component that was enabled. From the next update on, it is updated in every frame, after its <c>OnStart</c> has run.</summary>
    public void Enter(Component component) => _enabled.Add((component, component.Runs));

    public void Update()
    {
        // By index, because a component that starts may enable others, which are then added to this list.
        for (int i = 0; i < _enabled.Count; i++)
        {
            var (component, run) = _enabled[i];
            if (component.IsRunning && component.Runs == run)
                component.EnsureStarted();
            if (!component.IsRunning || component.Runs != run)
                continue;
            if (component.Object.Scene is { IsPlaying: false })
            {
                _editorUpdates.Add(component);
                continue;
            }
            _updates.Add(component);
            _lateUpdates.Add(component);
        }
        _enabled.Clear();
        _updates.Step();
        _editorUpdates.Step();
    }

    public void LateUpdate() => _lateUpdates.Step();

    /// <summary>Schedules the <c>OnDisable</c> and <c>OnDestroy</c> of a destroyed object or component for the end of the frame.</summary>
    public void DestroyLater(IDestroyable thing) => _destroyed.Enqueue(thing);

    public void DestroyMarked()
    {
        while (_destroyed.TryDequeue(out var thing))
            DestroyNow(thing);
    }

    public static void DestroyNow(IDestroyable thing)
    {
        if (thing is SceneObject branch)
        {
            Walk(branch, live: false, childrenFirst: true, Refresh);
            Walk(branch, live: false, childrenFirst: true, End);
            branch.ForgetParent();
        }
        else if (thing is Component component)
        {
            component.RunDueHooks();
            component.EnsureEnded();
        }
    }

    /// <summary>Calls a method for all components of an object and its descendants.</summary>
    /// <param name="branch">The object with which to begin.</param>
    /// <param name="live">The required <see cref="SceneObject.IsLive"/>. If a hook changes it, the object's remaining components are skipped.</param>
    static void Walk(SceneObject branch, bool live, bool childrenFirst, Action<Component> visit)
    {
        if (branch.IsLive != live)
            return;
        if (childrenFirst)
            WalkChildren(branch, live, childrenFirst, visit);
        var components = branch.ComponentItems;
        int version = components.Version;
        for (int i = 0; i < components.Count && branch.IsLive == live; i++)
        {
            visit(components[i]);
            Restart(components, ref version, ref i);
        }
        if (!childrenFirst)
            WalkChildren(branch, live, childrenFirst, visit);
    }

    static void WalkChildren(SceneObject branch, bool live, bool childrenFirst, Action<Component> visit)
    {
        if (branch.ChildItems is not { } children)
            return;
        int version = children.Version;
        for (int i = 0; i < children.Count; i++)
        {
            Walk(children[i], live, childrenFirst, visit);
            Restart(children, ref version, ref i);
        }
    }

    static void Restart<T>(ItemList<T> list, ref int version, ref int i)
    {
        if (list.Version == version)
            return;
        version = list.Version;
        i = -1;
    }
}

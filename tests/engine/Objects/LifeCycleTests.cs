/*
 * Checks when the hooks of components run and in which order. CallRecorder components write a line
 * such as "child enable" for each hook into one list, and the tests compare this list with the
 * sequence they expect. Adding, enabling and activating write their lines at once, while starting,
 * updating and destroying need a frame, so the tests call Frames between their steps. Taken
 * empties the list, so that the next comparison covers only what happened since. xUnit creates a
 * new instance for each test, which gives it its own app and an empty list.
 */
using Engine.Testing;

namespace Engine.Tests;

public sealed class LifeCycleTests : IDisposable
{
    readonly TestApp _app = TestApp.Start(new() { Draws = false });
    /// <summary>
    /// Recorders of one test share this list, so it also shows the order between components, not
    /// just within one.
    /// </summary>
    readonly List<string> _calls = [];

    public void Dispose() => _app.Dispose();

    [Fact]
    public void ComponentHooksRunInTheirOrder()
    {
        var parent = new CallRecorder("parent", _calls) { Children = [new CallRecorder("child", _calls)] };
        // Constructing a component and giving it children runs no hook. The hooks begin when the
        // tree joins a scene.
        Assert.Empty(_calls);

        Scene.Add(parent);
        // A hook runs for the whole tree, parent first, before the next one begins. A child can
        // thus rely on its parent being created, and a parent's enabling on its children being
        // created.
        Assert.Equal(["parent create", "child create", "parent enable", "child enable"], Taken());

        _app.Frames();
        Assert.Equal(["parent start", "child start", "parent update", "child update", "parent late", "child late"], Taken());

        parent.Object.Destroy();
        // Destroy only marks the tree. The hooks follow in the next frame, in the opposite order:
        // children go first, so that their parent still exists while they clean up.
        Assert.Empty(Taken());
        _app.Frames();
        Assert.Equal(["child disable", "parent disable", "child destroy", "parent destroy"], Taken());
    }

    [Fact]
    public void DestroyedComponentCountsAsMissingAtOnce()
    {
        var parent = Scene.Add(new CallRecorder("parent", _calls));
        var child = parent.Object.AddChild(new CallRecorder("child", _calls));
        child.Object.Destroy();

        // The destroy hooks have not run yet, but lookups already leave the child out: Alive turns
        // the reference into null, and neither the parent's children nor a search of the scene
        // contains it.
        Assert.Null(child.Alive());
        Assert.Empty(parent.Object.Children);
        Assert.Single(Scene.All<CallRecorder>().ToArray());
        // Drops the lines from adding the two objects, so the check below sees just this frame.
        _calls.Clear();
        _app.Frames();
        Assert.DoesNotContain("child update", _calls);
        Assert.Throws<InvalidOperationException>(() => child.Object.AddChild(new SceneObject()));
    }

    [Fact]
    public void InactiveComponentIsCreatedWhenItIsFirstActivated()
    {
        // The nested initializer doesn't replace Object. It sets Active on the object that the
        // component already has, before the component joins a scene.
        var child = new CallRecorder("child", _calls) { Object = { Active = false } };
        Scene.Add(new CallRecorder("parent", _calls) { Children = [child] });
        Assert.DoesNotContain("child create", Taken());

        child.Object.Active = true;
        child.Object.Active = false;
        child.Object.Active = true;
        // No frame runs between the switches, so these hooks run inside the setter of Active. The
        // second activation enables again but doesn't create again.
        Assert.Equal(["child create", "child enable", "child disable", "child enable"], Taken());
    }

    /// <summary>
    /// The three callbacks run inside OnCreate, while the scene is still working through the
    /// children of the same parent. They hide a child, destroy one and add one, and the walk must
    /// neither skip nor repeat the others.
    /// </summary>
    [Fact]
    public void HooksMayChangeTheTreeAroundThem()
    {
        var hidden = new CallRecorder("hidden", _calls);
        // The object becomes inactive between its create and enable hooks, so the enable hook must
        // not follow.
        hidden.Created = () => hidden.Object.Active = false;
        var maker = new CallRecorder("maker", _calls);
        maker.Created = () => maker.Object.Parent!.AddChild(new CallRecorder("made", _calls));
        var gone = new CallRecorder("gone", _calls);
        gone.Created = gone.Object.Destroy;
        Scene.Add(new SceneObject { Children = [hidden, gone, maker, new CallRecorder("last", _calls)] });

        _app.Frames();
        Assert.Equal(1, _calls.Count(call => call == "hidden create"));
        Assert.DoesNotContain("hidden enable", _calls);
        Assert.DoesNotContain("gone enable", _calls);
        // Filtering by name ignores how the components interleave. It proves that each of the
        // three gets its five hooks exactly once and in order, including "made", which joined in
        // the middle of the walk.
        foreach (string name in (string[])["maker", "made", "last"])
            Assert.Equal([$"{name} create", $"{name} enable", $"{name} start", $"{name} update", $"{name} late"], _calls.Where(call => call.StartsWith(name)));
    }

    [Fact]
    public void AFailingHookIsLoggedAndTheOthersRun()
    {
        var bad = new CallRecorder("bad", _calls) { Updated = () => throw new InvalidDataException("broken") };
        Scene.Add(bad);
        Scene.Add(new CallRecorder("good", _calls));

        // The exception of the hook doesn't reach the test directly. It is logged, and the test
        // app turns the logged error into this exception, whose message contains the original
        // text.
        var failure = Assert.Throws<LoggedErrorException>(() => _app.Frames());
        Assert.Contains("broken", failure.Message);
        // "bad" was added first and so updates first. This line can only be there if the loop went
        // on after the failure.
        Assert.Contains("good update", _calls);
        // Otherwise the callback would throw again in any further frame.
        bad.Enabled = false;
    }

    [Fact]
    public void UpdatesFollowTheOrderOfEnabling()
    {
        var first = Scene.Add(new CallRecorder("first", _calls));
        Scene.Add(new CallRecorder("second", _calls));
        _app.Frames();
        // Disabling takes the component out of the order and enabling appends it at the end, so
        // "first" now comes after "second", for both updates and late updates.
        first.Enabled = false;
        first.Enabled = true;
        _calls.Clear();
        _app.Frames();
        Assert.Equal(["second update", "first update", "second late", "first late"], _calls);
    }

    /// <summary>
    /// Own keeps an action until the component is destroyed, OwnWhileEnabled until it is disabled.
    /// This is why "while enabled" comes before "it destroy" and the other two come after it, the
    /// last one registered first.
    /// </summary>
    [Fact]
    public void OwnedActionsRunInReverseOrderWhenTheirComponentIsDestroyed()
    {
        var recorder = Scene.Add(new CallRecorder("it", _calls));
        recorder.Own(() => _calls.Add("first owned"));
        recorder.Own(() => _calls.Add("second owned"));
        recorder.OwnWhileEnabled(() => _calls.Add("while enabled"));
        // Fetched before the destruction, so that the test can watch the same token before and
        // after it.
        var lifetime = recorder.Lifetime;
        _calls.Clear();

        recorder.DestroyComponent();
        // DestroyComponent is also delayed until the next frame, and the token is cancelled no
        // earlier than that.
        Assert.False(lifetime.IsCancellationRequested);
        _app.Frames();
        Assert.Equal(["it disable", "while enabled", "it destroy", "second owned", "first owned"], _calls);
        Assert.True(lifetime.IsCancellationRequested);
        // Only the component is gone. Its object lives on, unlike after Object.Destroy.
        Assert.False(recorder.Object.IsDestroyed);

        // Nothing would ever run an action that a destroyed component takes over, so Own runs it
        // immediately.
        recorder.Own(() => _calls.Add("too late"));
        Assert.Equal("too late", _calls[^1]);
    }

    [Fact]
    public void SubscriptionsOfTheConstructorLastWhileTheComponentIsEnabled()
    {
        var recorder = new CallRecorder("it", _calls);
        // Registered before the component is in a scene, so the function isn't called yet. It is
        // called after each OnEnable, and the action it returns runs after the matching OnDisable.
        recorder.FollowWhileEnabled(() =>
        {
            _calls.Add("follow");
            return () => _calls.Add("unfollow");
        });
        Scene.Add(recorder);
        recorder.Enabled = false;
        recorder.Enabled = true;
        Assert.Equal(["it create", "it enable", "follow", "it disable", "unfollow", "it enable", "follow"], _calls);
    }

    [Fact]
    public void ScenesUnloadInALaterFrame()
    {
        var scene = App.Scenes.Create("Farm");
        scene.Add(new CallRecorder("it", _calls));
        var unloaded = scene.UnloadAsync();
        // The call only begins the unloading. The scene's objects are destroyed and its name is
        // released by the time the task completes.
        Assert.False(unloaded.IsCompleted);
        _app.Await(unloaded);
        Assert.Equal("it destroy", _calls[^1]);
        Assert.Null(App.Scenes.Find("Farm"));
    }

    [Fact]
    public void OnlyEditableComponentsWorkInAnEditedScene()
    {
        var scene = App.Scenes.Create("Farm", isPlaying: false);
        var camera = new Camera();
        var editable = new Editable("editable", _calls) { Children = [new CallRecorder("sleeper", _calls), camera] };
        scene.Add(editable);
        _app.Frames();
        // "editor" takes the place of "update" and "late" here. The sleeper leaves no line,
        // although its parent is editable: what counts is the component itself.
        Assert.Equal(["editable create", "editable enable", "editable start", "editable editor"], Taken());
        // Only the hooks of editable components run in a scene that is being edited. Cameras and renderers still draw, because the scene must be visible.
        Assert.Same(camera, App.Graphics.MainCamera);

        // In an edited scene, the hooks of a component that isn't editable don't run. They also don't run later, when the component moves to
        // a scene that is played.
        Scene.Add(editable.Children[0]);
        _app.Await(scene.UnloadAsync());
        // The sleeper has moved to the persistent scene, so unloading doesn't destroy it, and no
        // line of it appears, neither for the move nor for the frames since.
        Assert.Equal(["editable disable", "editable destroy"], Taken());

        // In a scene that is played, editable components work like all others.
        var played = Scene.Add(new Editable("played", _calls));
        _app.Frames();
        Assert.Equal(["played create", "played enable", "played start", "played update", "played late"], Taken());
    }

    /// <summary>
    /// The property shares its name with its type, so Scene.Add in the tests is a call on the
    /// persistent scene, not on the type.
    /// </summary>
    static Scene Scene => App.Scenes.Persistent;

    List<string> Taken()
    {
        // The copy is needed because Clear would also empty the list that the caller receives.
        List<string> calls = [.. _calls];
        _calls.Clear();
        return calls;
    }

    sealed class Editable(string name, List<string> calls) : CallRecorder(name, calls), IEditable
    {
        void IEditable.EditorUpdate() => Calls.Add($"{Name} editor");
    }

    /// <summary>
    /// Writes its line first and invokes the callback afterwards, so a hook is on record even if
    /// its callback throws, destroys the object or adds others.
    /// </summary>
    class CallRecorder(string name, List<string> calls) : Component, IUpdate, ILateUpdate
    {
        public Action? Created { get; set; }
        public Action? Updated { get; set; }

        /// <summary>
        /// Editable can't reach the constructor parameters of its base class, so they are passed on
        /// through these two properties.
        /// </summary>
        protected string Name => name;
        protected List<string> Calls => calls;

        void IUpdate.Update()
        {
            calls.Add($"{name} update");
            Updated?.Invoke();
        }

        void ILateUpdate.LateUpdate() => calls.Add($"{name} late");

        protected override void OnCreate()
        {
            calls.Add($"{name} create");
            Created?.Invoke();
        }

        protected override void OnEnable() => calls.Add($"{name} enable");
        protected override void OnStart() => calls.Add($"{name} start");
        protected override void OnDisable() => calls.Add($"{name} disable");
        protected override void OnDestroy() => calls.Add($"{name} destroy");
    }
}

using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class ScreenControllerTests : IDisposable
{
    /// <summary>A screen position outside all popups, where a click hits nothing else.</summary>
    static readonly Vector2 Outside = new(1200, 650);

    readonly TestApp _app = TestApp.Start(new() { Draws = false, TemplateAssemblies = [typeof(TestScreen).Assembly] });

    public ScreenControllerTests()
    {
        Profile.current = new ClientProfile();
        TestScreen.Steps.Clear();
        BrokenPopup.FailingStep = LeftPopup.Season.Name = null;
        Show<Hud>();
    }

    static ScreenController Screens => ScreenController.Instance;

    public void Dispose()
    {
        Profile.current = null;
        EventManager.Instance.Clear();
        GameRun.End();
        _app.Dispose();
    }

    [Fact]
    public void ScreenMethodsAreCalledInOrder()
    {
        var closing = ScreenController.Screen<WholeScreen>().Show().WaitForClose();
        var popup = ScreenController.Screen<BluePopup>().Show();
        _app.Await(popup);
        Assert.False(Screens.GetScreenNow<Hud>()!.visible);
        Screens.PopScreenTo<Hud>();
        _app.Await(closing);
        Settle();

        Assert.Equal(
        [
            "Hud visible", "Hud setup", "Hud open", "Hud activate, pushed",
            "Hud deactivate", "WholeScreen visible", "WholeScreen setup", "WholeScreen open", "Hud hidden", "WholeScreen activate, pushed",
            "WholeScreen deactivate", "BluePopup visible", "BluePopup setup", "BluePopup open", "BluePopup activate, pushed",
            "BluePopup deactivate, popped", "BluePopup close", "BluePopup hidden",
            "Hud visible", "WholeScreen deactivate, popped", "WholeScreen close", "WholeScreen hidden", "Hud activate",
        ], TestScreen.Steps);
    }

    [Fact]
    public void TopScreenIsOnlySetUpAgain()
    {
        var popup = Show<BluePopup>();
        TestScreen.Steps.Clear();
        Assert.Same(popup, Show<BluePopup>());
        Assert.Equal(["BluePopup setup"], TestScreen.Steps);
    }

    [Fact]
    public void ShowingACoveredScreenClosesThoseAboveIt()
    {
        var below = Show<BluePopup>();
        var closed = ScreenController.Screen<RedPopup>().Show().WaitForClose();
        Settle();
        Show<BluePopup>();
        Assert.True(closed.IsCompletedSuccessfully);
        Assert.Same(below, Screens.Peek());
        Assert.True(below.active);
        CheckOrder();
    }

    [Fact]
    public void ClickOutsideAPopupClosesItWithoutAResult()
    {
        var outside = new List<bool>();
        EventManager.Instance.AddHandler<ScreenController.ScreenClose>(data => outside.Add(data.outsideClick));
        var yes = ScreenController.Screen<Question>().Show().WaitForResult<Question, bool>();
        Settle();
        Screens.GetTopScreen<Question>()!.CloseWithResult(true);
        Assert.True(_app.Await(yes));

        var nothing = ScreenController.Screen<Question>().Show().WaitForResult<Question, bool>();
        Settle();
        // The screen has just opened. This click may be the second one of a double click, so it doesn't close the screen.
        _app.Click(Outside);
        Assert.False(nothing.IsCompleted);
        _app.Advance(.5f);
        _app.Click(Outside);
        Assert.False(_app.Await(nothing));
        // The game calls CloseForOutsideClick when the player clicks the world. This counts as a click outside the panel.
        Assert.True(_app.Await(Show<OpenPanel>().CloseForOutsideClick()));
        Assert.Equal([false, true, true], outside);
    }

    [Theory]
    [InlineData(typeof(BluePopup), true)]
    [InlineData(typeof(RedPopup), true)]
    [InlineData(typeof(OpenPanel), false)]
    [InlineData(typeof(WholeScreen), false)]
    public void EscapeClosesTheScreensThatAClickOutsideCloses(Type screen, bool closes)
    {
        ScreenController.OpenScreen(screen);
        Settle();
        Assert.Equal(closes, Screens.TryHandleBack());
        Settle();
        Assert.Equal(closes, Screens.IsScreen<Hud>());
    }

    [Fact]
    public void LockedScreenAlsoBlocksClicksBehindIt()
    {
        var hud = Screens.GetScreenNow<Hud>()!;
        var panel = Show<OpenPanel>();
        _app.Advance(.5f);
        var reach = _app.Center(hud.Middle.Rect);
        _app.Click(reach);
        Assert.Equal(1, hud.Clicks);
        using (panel.Lock())
        using (panel.Lock())
        {
            _app.Click(reach);
            _app.Click(_app.Center(panel.Middle.Rect));
        }
        Assert.Equal((1, 0), (hud.Clicks, panel.Clicks));
        _app.Click(panel.Middle.Rect);
        Assert.Equal(1, panel.Clicks);
    }

    /// <summary>The player meant to click something that the window now covers. The window must ignore that even if its first frame takes long.</summary>
    [Fact]
    public void EarlyClicksOnAWindowAreIgnored()
    {
        var (blue, middle) = (_app.Await(Screens.GetScreen<BluePopup>()), App.Window.Size / 2);
        _app.Click(middle);
        Screens.Show<BluePopup>();
        _app.Until(() => blue.opened);
        _app.Stall(() =>
        {
            _app.Advance(2);
            _app.Click(middle);
        });
        ClickAfter(.4f, expected: 0);
        ClickAfter(.1f, expected: 1);
        ClickAfter(0, expected: 2);
        // The press comes too soon after the open window got new content, so the click is ignored, however late the release.
        Show<BluePopup>();
        _app.Press(middle);
        _app.Advance(1);
        _app.Release();
        Assert.Equal(2, blue.Clicks);

        var red = Show<RedPopup>();
        _app.Advance(1);
        _app.Await(Screens.PopScreen(red));
        ClickAfter(.1f, expected: 2);
        ClickAfter(.4f, expected: 3);
        _app.Await(Screens.PopScreen(blue));
        _app.Click(_app.Center(Screens.GetScreenNow<Hud>()!.Middle.Rect));
        Assert.Equal(1, Screens.GetScreenNow<Hud>()!.Clicks);

        void ClickAfter(float seconds, int expected)
        {
            _app.Advance(seconds);
            _app.Click(middle);
            Assert.Equal(expected, blue.Clicks);
        }
    }

    /// <summary>The player returns to a window and clicks elsewhere. That can't be a double click, so it is ignored only in the first 0.2 seconds.</summary>
    /// <param name="seconds">The time between the return and the click.</param>
    /// <param name="expected">The number of clicks that the window accepts.</param>
    [Theory]
    [InlineData(.1f, 0), InlineData(.2f, 1)]
    public void ReopenedWindowIgnoresClicksForAMoment(float seconds, int expected)
    {
        _app.Click(Outside);
        var popup = Show<BluePopup>();
        _app.Await(Screens.PopScreen(Show<RedPopup>()));
        _app.Advance(seconds);
        _app.Click(App.Window.Size / 2);
        Assert.Equal(expected, popup.Clicks);
    }

    [Fact]
    public void UnexpectedWindowIgnoresClicksUntilThePlayerPauses()
    {
        var popup = Show<SuddenPopup>();
        for (int i = 0; i < 5; i++)
        {
            _app.Click(App.Window.Size / 2);
            _app.Advance(.6f);
        }
        Assert.Equal(0, popup.Clicks);
        _app.Advance(.1f);
        _app.Click(App.Window.Size / 2);
        Assert.Equal(1, popup.Clicks);
    }

    [Theory]
    [InlineData("setup")]
    [InlineData("open")]
    [InlineData("close")]
    public void FailedScreenCanStillBeClosed(string step)
    {
        BrokenPopup.FailingStep = step;
        var opening = ScreenController.Screen<BrokenPopup>().Show();
        IgnoreErrors(Settle);
        Assert.Equal(step == "open", opening.IsFaulted);
        Assert.IsType<BrokenPopup>(Screens.Peek());
        IgnoreErrors(() => _app.Advance(.5f));
        IgnoreErrors(() => _app.Click(Outside));
        IgnoreErrors(Settle);
        Assert.True(Screens.IsScreen<Hud>());
        CheckOrder();
        Assert.False(Screens.GetScreenNow<BrokenPopup>()!.Object.Active);
    }

    /// <summary>During a restart, the data that the screen should show is gone.</summary>
    /// <param name="step">The step in which the screen throws an exception.</param>
    [Theory]
    [InlineData("setup")]
    [InlineData("open")]
    public void ScreenThatFailsDuringARestartIsntAnError(string step)
    {
        BrokenPopup.FailingStep = step;
        var opening = Screens.Show<BrokenPopup>();
        GameRun.Begin();
        Profile.current = null;
        Settle();
        Assert.True(opening.IsCanceled);
    }

    /// <summary>A restart destroys the screen during its opening animation. Whatever the screen does after that would affect the next run.</summary>
    [Fact]
    public void DestroyedScreenStopsOpening()
    {
        BrokenPopup.FailingStep = "open";
        var opening = Screens.Show<BrokenPopup>();
        _app.Until(() => Screens.Peek() is BrokenPopup { opened: true });
        Screens.Peek()!.DestroyObject();
        Screens.DestroyObject();
        _app.Until(() => opening.IsCompleted);
        // If the screen had continued, its own exception would be the inner one.
        Assert.Null(Assert.ThrowsAny<OperationCanceledException>(() => _app.Await(opening)).InnerException);
    }

    [Fact]
    public void ScreenWorksAgainIfTheOneAboveItFails()
    {
        var below = Show<BluePopup>();
        Show<BrokenPopup>();
        BrokenPopup.FailingStep = "close";
        var again = Screens.Show<BluePopup>();
        IgnoreErrors(Settle);
        Assert.True(again.IsFaulted);
        Assert.Same(below, Screens.Peek());
        CheckOrder();
    }

    [Fact]
    public void HudAcceptsClicksWhileAScreenWithoutAWindowFades()
    {
        var hud = Screens.GetScreenNow<Hud>()!;
        var question = Show<Question>();
        _app.Advance(.5f);
        question.Close();
        _app.Frames(4);
        Assert.True(ScreenController.LastView.Object.Active);
        _app.Click(hud.Middle.Rect);
        Assert.Equal(1, hud.Clicks);
        Settle();
        Assert.False(ScreenController.LastView.Object.Active);
    }

    /// <summary>When one screen replaces another, the HUD is visible for a moment in between, but must ignore clicks.</summary>
    /// <param name="failing">The step in which the next screen fails. Empty if it doesn't fail, "nothing" if there is no next screen.</param>
    [Theory]
    [InlineData("")]
    [InlineData("setup")]
    [InlineData("open")]
    [InlineData("nothing")]
    public void TransitionToAnotherScreenIgnoresClicksAndAlwaysEnds(string failing)
    {
        BrokenPopup.FailingStep = failing;
        var (hud, reach) = (Screens.GetScreenNow<Hud>()!, _app.Center(Screens.GetScreenNow<Hud>()!.Middle.Rect));
        Show<WholeScreen>();
        var transition = ScreenController.LeaveFor(async () =>
        {
            await .5f;
            if (failing != "nothing")
                await ScreenController.Screen<BrokenPopup>().Show().WaitForClose();
        });
        IgnoreErrors(() =>
        {
            while (!transition.IsCompleted && !Screens.HasInStack<BrokenPopup>())
                _app.Stall(() => _app.Click(reach));
        });
        Assert.Equal(0, hud.Clicks);
        IgnoreErrors(Settle);
        CheckOrder();
        _app.Await(Screens.PopScreenTo<Hud>());
        _app.Advance(.5f);
        _app.Click(reach);
        Assert.Equal((1, true), (hud.Clicks, transition.IsCompleted));
    }

    /// <summary>The game closes two popups just as a screen with a reward opens above them. That screen must stay open until the player closes it.</summary>
    /// <param name="isDismissed">Whether the game only closes the popups. Otherwise it also takes the player to another screen.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ScreenWithARewardStaysUntilThePlayerClosesIt(bool isDismissed)
    {
        var below = Show<BluePopup>();
        Show<RedPopup>();
        Screens.Show<Present>();
        var transition = isDismissed ? Screens.Dismiss(below) : ScreenController.LeaveFor(() => Screens.Show<WholeScreen>());
        Settle();
        var present = Assert.IsType<Present>(Screens.Peek());
        _app.Advance(1);
        CheckOrder();
        _app.Click(Outside);
        Settle();
        _app.Await(transition);
        Assert.False(present.opened || below.opened);
        Assert.IsType(isDismissed ? typeof(Hud) : typeof(WholeScreen), Screens.Peek());
        CheckOrder();
    }

    [Fact]
    public void FailureAffectsOnlyScreensThatWaitedForIt()
    {
        BrokenPopup.FailingStep = "open";
        var broken = Screens.Show<BrokenPopup>();
        var queued = Screens.Show<BluePopup>();
        Settle();
        Assert.Same(broken.Exception!.InnerException, queued.Exception!.InnerException);
        Assert.False(Screens.HasInStack<BluePopup>());
        Assert.False(_app.Await(Screens.TryUnloadScreen(typeof(BrokenPopup))));
        Show<BluePopup>();
    }

    [Fact]
    public void OnlyUnusedScreensAreUnloaded()
    {
        var popup = Show<BluePopup>();
        Assert.False(_app.Await(Screens.TryUnloadScreen(typeof(BluePopup))));
        Assert.False(_app.Await(Screens.TryUnloadScreen(typeof(RedPopup))));
        _app.Await(Screens.PopScreen(popup));
        using (popup.Lock())
            Assert.False(_app.Await(Screens.TryUnloadScreen(typeof(BluePopup))));
        Assert.False(_app.Await(Screens.TryUnloadScreen(typeof(Hud))));

        // A screen that is requested while it is being unloaded is created again.
        var unloading = Screens.TryUnloadScreen(typeof(BluePopup));
        var next = Screens.Show<BluePopup>();
        Assert.NotSame(popup, _app.Await(next));
        Assert.True(_app.Await(unloading));
        Assert.True(popup.IsDestroyed);
    }

    [Fact]
    public void ScreensOfOneSceneAreLoadedAndUnloadedTogether()
    {
        var right = _app.Await(Screens.GetScreen<RightPopup>());
        var left = Show<LeftPopup>();
        Assert.Same(right.Object.Scene, left.Object.Scene);
        Assert.False(_app.Await(Screens.TryUnloadScreen(typeof(RightPopup))));
        _app.Await(Screens.PopScreen(left));
        Assert.True(_app.Await(Screens.TryUnloadScreen(typeof(RightPopup))));
        Assert.True(left.IsDestroyed);

        LeftPopup.Season.Name = "Winter";
        var winter = Show<LeftPopup>();
        Assert.Equal("Winter", winter.Object.Name);
        _app.Await(Screens.PopScreen(winter));
        var bundles = new Bundles();
        Bundler.activeProvider = bundles;
        Assert.True(_app.Await(Screens.TryUnloadScreen(typeof(LeftPopup))));
        Bundler.activeProvider = null;
        Assert.Equal(["Winter"], bundles.GivenUp);
    }

    /// <summary>Takes thousands of random steps that open, close and unload screens.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void RandomOpeningAndClosingNeverBlocksTheGame(int seed)
    {
        var random = new Random(seed);
        Type[] kinds = [typeof(BluePopup), typeof(RedPopup), typeof(WholeScreen), typeof(OpenPanel), typeof(Question)];
        var waiting = new List<Task>();
        for (int i = 0; i < 3000; i++)
        {
            switch (random.Next(14))
            {
                case < 4:
                    ScreenController.OpenScreen(kinds[random.Next(kinds.Length)]);
                    break;
                case 4:
                    waiting.Add(ScreenController.Screen<RedPopup>().Show().WaitForClose());
                    break;
                case 5 when !Screens.IsScreen<Hud>():
                    Screens.Peek()!.Close();
                    break;
                case 6 or 7:
                    _app.Click(Outside);
                    break;
                case 8:
                    Screens.TryHandleBack();
                    break;
                case 9:
                    Screens.PopScreenTo<Hud>().Forget();
                    break;
                case 10:
                    Screens.TryUnloadScreen(kinds[random.Next(kinds.Length)]).Forget();
                    break;
                case 11:
                    Settle();
                    CheckOrder();
                    break;
                case 12:
                    waiting.Add(ScreenController.LeaveFor(() => ScreenController.Screen<RedPopup>().Show().WaitForClose()));
                    break;
                case 13 when Screens.GetScreenNow<BluePopup>() is { } blue:
                    waiting.Add(Screens.Dismiss(blue));
                    break;
            }
            _app.Frames(random.Next(4));
        }
        Settle();
        _app.Await(Screens.PopScreenTo<Hud>());
        Settle();
        CheckOrder();
        _app.Await(Task.WhenAll(waiting));
        foreach (var kind in kinds)
            _app.Await(Screens.TryUnloadScreen(kind));
        // Only the scenes of the controller and of the HUD remain.
        Assert.Equal(2, App.Scenes.Loaded.Count);

        var hud = Screens.GetTopScreen<Hud>()!;
        int clicks = hud.Clicks;
        _app.Click(hud.Middle.Rect);
        Assert.Equal(clicks + 1, hud.Clicks);
    }

    /// <summary>Checks the states that all screens must have while none of them is opening or closing.</summary>
    static void CheckOrder()
    {
        Assert.False(Screens.Locked);
        var top = Screens.Peek()!;
        Assert.True(top.active && top.visible);
        Assert.Equal(top.screenControlMode is UIScreen.ScreenControlMode.Popup or UIScreen.ScreenControlMode.PopupFade, top.popupHider.IsInteractable);
        foreach (var scene in App.Scenes.Loaded)
            if (scene.Get<UIScreen>(inactive: true) is { } screen)
            {
                Assert.False(screen.Locked);
                Assert.Equal(Screens.HasInStack(screen), screen.opened);
                Assert.Equal(screen.opened, screen.Object.Active);
                Assert.Equal(screen == top, screen.active);
            }
    }

    T Show<T>() where T : UIScreen, IScreenSetup => _app.Await(ScreenController.Screen<T>().Show());

    /// <summary>Waits until no screen is opening or closing any more, and the dark background has faded.</summary>
    void Settle()
    {
        _app.Until(() => !Screens.InTransition);
        _app.Advance(.2f);
    }

    /// <summary>Runs an action, and runs it again if an error was logged, because such an error ends <see cref="Settle"/> too early.</summary>
    static void IgnoreErrors(Action action)
    {
        try
        {
            action();
        }
        catch (LoggedErrorException)
        {
            action();
        }
    }

    sealed class Bundles : BundlerProvider
    {
        public List<string> GivenUp { get; } = [];

        public override bool Initialized => true;

        public override void Dispose() { }
        public override Task Initialize() => Task.CompletedTask;
        public override Task<T?> Load<T>(string guid, bool loadPreloaded, bool assetFromCache, LabeledLog? log) where T : class => Task.FromResult<T?>(null);
        public override Task<Scene> LoadScene(string guid, SceneMode mode, LabeledLog? log) => throw new NotSupportedException();
        public override T? GetManifest<T>(string name) where T : class => null;

        public override int UnloadBundles(IEnumerable<string> guids)
        {
            GivenUp.AddRange(guids);
            return 0;
        }

        protected override bool Contains(string guid) => false;
        protected override Task<Bundle?> FindBundle(string guid) => Task.FromResult<Bundle?>(null);
    }
}

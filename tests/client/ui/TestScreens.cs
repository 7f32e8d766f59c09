namespace Corvane.Client.Tests;

/// <summary>A small screen that records which of its methods are called.</summary>
abstract class TestScreen : UIScreen, IScreenSetup
{
    protected TestScreen()
    {
        Middle = new TouchArea { Rect = { Size = new(200) }, With = [new Button { Clicked = () => Clicks++ }] };
        Children = [Middle];
    }

    /// <summary>The recorded calls of all screens, such as "Hud setup".</summary>
    public static List<string> Steps { get; } = [];

    public UIComponent Middle { get; }

    public int Clicks { get; private set; }

    public virtual Task Setup()
    {
        Note("setup");
        return Task.CompletedTask;
    }

    protected internal override Task OnActivate(bool push)
    {
        Note(push ? "activate, pushed" : "activate");
        return base.OnActivate(push);
    }

    protected internal override Task OnDeactivate(bool pop)
    {
        Note(pop ? "deactivate, popped" : "deactivate");
        return base.OnDeactivate(pop);
    }

    protected internal override Task OnOpen()
    {
        Note("open");
        return base.OnOpen();
    }

    protected internal override async Task OnClose()
    {
        Note("close");
        await base.OnClose();
    }

    protected internal override void OnVisibilityChange(bool visible)
    {
        if (visible != this.visible)
            Note(visible ? "visible" : "hidden");
        base.OnVisibilityChange(visible);
    }

    protected override void OnPlaySound(SoundEvent sound) { }

    /// <summary>Simulates an animation of 0.05 seconds.</summary>
    protected override Task PlayOpenAnim() => Wait.RealSeconds(.05f).AsTask();

    protected override Task PlayCloseAnim() => Wait.RealSeconds(.05f).AsTask();

    void Note(string step) => Steps.Add($"{Object.Name} {step}");
}

/// <summary>The lowest screen. Its button is in the corner, where popups don't cover it.</summary>
sealed class Hud : TestScreen
{
    public Hud()
    {
        Middle.Rect.Anchor = Anchor.BottomLeft;
        Middle.Rect.Size = new(100);
        clickDelay.Enabled = false;
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.None;
    public override bool Releasable => false;
}

sealed class BluePopup : TestScreen;

/// <summary>A popup that opens unexpectedly, while the player may be clicking something else.</summary>
sealed class SuddenPopup : TestScreen
{
    public SuddenPopup() => clickDelay.ExtendsWithClicks = true;
}

sealed class RedPopup : TestScreen
{
    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;
}

sealed class Present : TestScreen, IRewardScreen;

sealed class WholeScreen : TestScreen
{
    public WholeScreen() => With = [new TouchArea()];

    public override ScreenControlMode screenControlMode => ScreenControlMode.Full;
}

sealed class OpenPanel : TestScreen
{
    public override ScreenControlMode screenControlMode => ScreenControlMode.None;
}

/// <summary>A popup that throws an exception in the step that the test chooses.</summary>
sealed class BrokenPopup : TestScreen
{
    public static string? FailingStep { get; set; }

    public override Task Setup() => Try("setup");

    protected internal override async Task OnOpen()
    {
        await base.OnOpen();
        await Try("open");
    }

    protected internal override async Task OnClose()
    {
        await Try("close");
        await base.OnClose();
    }

    static Task Try(string step) => step == FailingStep ? throw new InvalidOperationException($"broken {step}") : Task.CompletedTask;
}

sealed class Question : UIScreen<bool>, IScreenSetup
{
    public Task Setup() => Task.CompletedTask;

    protected override void OnPlaySound(SoundEvent sound) { }
}

/// <summary>A popup loaded from the same scene as <see cref="RightPopup"/>, or from the scene named <see cref="Season.Name"/> if that isn't null.</summary>
[SceneName("Pair"), SceneProvider(typeof(Season))]
sealed class LeftPopup : TestScreen
{
    public sealed class Season : ISceneProvider
    {
        public static string? Name { get; set; }

        public Task<AssetReferenceScene?> GetSceneRef(string name) => Task.FromResult(Name == null ? null : new AssetReferenceScene { guid = Name });
    }

    [Template("Pair")]
    public static Panel Build() => new() { Children = [new LeftPopup(), new RightPopup()] };

    [Template("Winter")]
    public static LeftPopup BuildWinter() => new() { Object = { Name = "Winter" } };
}

[SceneName("Pair")]
sealed class RightPopup : TestScreen;

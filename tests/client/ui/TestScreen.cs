namespace Corvane.Client.Tests;

/// <summary>A small screen that records which of its methods are called.</summary>
abstract class TestScreen : UIScreen, IScreenSetup
{
    protected TestScreen()
    {
        Middle = new TouchArea { Rect = { Size = new(200) }, With = [new Button { Clicked = () => Clicks++ }] };
        Children = [Middle];
    }

    /// <summary>The recorded calls of all screens, such as "Hud setup". Each test begins with an empty list.</summary>
    public static List<string> Steps { get; } = [];

    /// <summary>A button in the middle of the screen, or in the corner of the HUD.</summary>
    public UIComponent Middle { get; }

    /// <summary>The number of clicks that the button has accepted.</summary>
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

using Corvane.Gui.Spending;
using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>The main screen of one event. It is put together from blocks, each of which finds in the event what it has to show, and follows the event to its end.</summary>
/// <typeparam name="T">What it opens with.</typeparam>
public abstract class PromoEventMainScreen<T> : StallScreen, IScreenSetup<T> where T : class
{
    readonly TimeLabel _timer = new("", Palette.Cocoa, 32);
    IPromoRenderer[]? _renderers;
    Timer? _end;

    protected PromoEventMainScreen() : base((LString)"", StallWindow.Events)
    {
        TipsButton.Clicked = ShowTipsScreen;
        timerBlock = new Panel { With = [new ShapeImage { Shape = WellShape.Butter, TakesPointers = false }, new Row { Align = new(.5f), Padding = new(10, 0, 10, 4) }], Children = [_timer] };
    }

    /// <summary>Explains the event.</summary>
    public RoundButton TipsButton { get; } = new(Tone.Sky, "help", 34) { IgnoresDoubleClicks = true };

    /// <summary>Counts down to the end of the event.</summary>
    protected UIComponent timerBlock { get; }

    /// <summary>All blocks, also those out of sight.</summary>
    protected IReadOnlyList<IPromoRenderer> renderers => _renderers ??= [.. Object.AllBelow<IPromoRenderer>(inactive: true)];

    protected T? data { get; private set; }

    protected abstract TimeRange? TimeRange { get; }

    public virtual Task Setup(T data)
    {
        this.data = data;
        _end?.Stop();
        UpdateData().Forget();
        if (TimeRange is not { passed: false } range)
            return Task.CompletedTask;
        _timer.Localized(new LTimeLeft(range.end, isShort: true));
        _end = Timer.SetTimeout(() => UpdateData().Forget(), range.end);
        return Task.CompletedTask;
    }

    /// <summary>While something is being shown, it stays.</summary>
    public override void Close()
    {
        if (!Locked)
            base.Close();
    }

    protected abstract void ShowTipsScreen();

    /// <summary>Shows all of it as it is now.</summary>
    protected abstract Task UpdateData();

    protected internal override Task OnClose()
    {
        _end?.Stop();
        return base.OnClose();
    }
}

using Corvane.Events;
using Corvane.Gui.Spending;

namespace Corvane.Gui.Events;

/// <summary>The main screen of one event, built from blocks that show its data. By default, it stays open when the event ends, to show the results.</summary>
public abstract class PromoEventMainScreen<T> : StallScreen, IScreenSetup<T> where T : PromoView.Data
{
    readonly TimeLabel _timer = new("", Palette.Cocoa, 32);

    protected PromoEventMainScreen() : base((LString)"", StallWindow.Events)
    {
        TipsButton.Clicked = ShowTipsScreen;
        timerBlock = new Panel
        {
            With = [new ShapeImage { Shape = WellShape.Butter, TakesPointers = false }, new Row { Align = new(.5f), Padding = new(10, 0, 10, 4) }],
            Children = [_timer]
        };
    }

    public RoundButton TipsButton { get; } = new(Tone.Sky, "help", 34);
    protected UIComponent timerBlock { get; }

    /// <summary>All blocks of the screen, including hidden ones. Subclasses must add them in their constructors, because they are searched only once.</summary>
    protected IReadOnlyList<IPromoRenderer> renderers => field ??= [.. Object.AllBelow<IPromoRenderer>(inactive: true)];

    protected T? data { get; private set; }

    protected TimeRange? TimeRange => data?.promo?.TimeRange;

    /// <summary>Shows an event. Can be called again while the screen is open.</summary>
    public virtual Task Setup(T data)
    {
        this.data = data;
        // A second call for the same event replaces the first subscription. After the event, there is no end to wait for.
        if (data.promo is { IsActiveTimeRange: true } promo)
            promo.Ended.Follow(this, ShowEnd);
        // The screen opens without waiting for the animations of its blocks.
        UpdateData().Forget();
        if (TimeRange is { passed: false } range)
            _timer.Localized(new LTimeLeft(range.end, isShort: true));
        return Task.CompletedTask;
    }

    public override void Close()
    {
        if (!Locked)
            base.Close();
    }

    /// <summary>Opens the screen that explains the event.</summary>
    protected abstract void ShowTipsScreen();

    /// <summary>Shows the current state of the event in all blocks.</summary>
    protected abstract Task UpdateData();

    /// <summary>Shows that the event has ended. By default, does the same as when the screen opens.</summary>
    protected virtual Task UpdateEnded() => UpdateData();

    /// <summary>Closes all screens above this one, then refreshes this screen, so that it shows the event as ended.</summary>
    async Task ShowEnd()
    {
        bool isOpen = await ForcedClosing.Uncover(this);
        if (isOpen)
            await UpdateEnded();
    }
}

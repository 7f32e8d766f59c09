using Corvane.Events;
using Corvane.Gui.Spending;
using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>The main screen of one event. It is put together from blocks, each of which finds in the event what it has to show, and follows the event to its end.</summary>
/// <typeparam name="T">What it opens with.</typeparam>
public abstract class PromoEventMainScreen<T> : StallScreen, IScreenSetup<T> where T : PromoView.Data
{
    readonly TimeLabel _timer = new("", Palette.Cocoa, 32);
    IPromoRenderer[]? _renderers;

    protected PromoEventMainScreen() : base((LString)"", StallWindow.Events)
    {
        TipsButton.Clicked = ShowTipsScreen;
        timerBlock = new Panel { With = [new ShapeImage { Shape = WellShape.Butter, TakesPointers = false }, new Row { Align = new(.5f), Padding = new(10, 0, 10, 4) }], Children = [_timer] };
    }

    /// <summary>Explains the event.</summary>
    public RoundButton TipsButton { get; } = new(Tone.Sky, "help", 34);

    /// <summary>Counts down to the end of the event.</summary>
    protected UIComponent timerBlock { get; }

    /// <summary>All blocks, also those out of sight.</summary>
    protected IReadOnlyList<IPromoRenderer> renderers => _renderers ??= [.. Object.AllBelow<IPromoRenderer>(inactive: true)];

    protected T? data { get; private set; }

    protected TimeRange? TimeRange => data?.promo?.TimeRange;

    public virtual Task Setup(T data)
    {
        this.data = data;
        // What is over can be looked at, too.
        if (data.promo is { IsActiveTimeRange: true } promo)
            promo.Ended.Follow(this, ShowEnd);
        UpdateData().Forget();
        if (TimeRange is { passed: false } range)
            _timer.Localized(new LTimeLeft(range.end, isShort: true));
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

    /// <summary>It stays, and shows what is left of the event.</summary>
    async Task ShowEnd()
    {
        if (await PromoEnd.Uncover(this))
            await UpdateData();
    }
}

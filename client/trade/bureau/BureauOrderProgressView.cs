using Corvane.Gui.Shell;

namespace Corvane.Gui.Trade;

/// <summary>Shows the progress of a series of orders: a vertical bar that leads up to the chest which the player gets for the whole series.</summary>
/// <remarks>The bar has a dot for each order except the last one, which the chest marks.</remarks>
public sealed class BureauOrderProgressView : UIComponent
{
    const float Width = 200, BarWidth = 36, DotRadius = 30;

    readonly Bar _bar = new(Tone.Honey, BarWidth, isVertical: true);
    readonly Panel _dots = new();
    readonly BureauSeriesChest _chest = new();
    readonly Label _count = Lettering.Outlined("", 34);
    readonly float _height;

    /// <summary>The number of orders in the series.</summary>
    int _maxCompleted;

    /// <param name="height">The height of the bar, in UI units.</param>
    public BureauOrderProgressView(float height)
    {
        _height = height;
        Rect.Size = new(Width, height);
        Children = [_bar.Sized(BarWidth, height), _dots.In(Anchor.Fill), _chest.In(Anchor.Top), _count.On(Anchor.Bottom, y: -34)];
    }

    /// <summary>Shows the current series.</summary>
    public void Setup()
    {
        _maxCompleted = ArchitectureBureau.InstanceReadonly.targetCount;
        SetState(ArchitectureBureau.InstanceReadonly.completed);
    }

    /// <summary>Shows a number of completed orders, without animation.</summary>
    public void SetState(int completed)
    {
        _bar.Value = GetShare(completed);
        _count.Localized(GlobalKeys.Relative[completed, _maxCompleted]);
        _count.Object.Active = completed >= 1 && completed < _maxCompleted;
        _chest.Close();
        _dots.Object.DestroyChildren();
        for (int order = 1; order < _maxCompleted; order++)
        {
            var dot = completed >= order ? Badge.Check(DotRadius) : new Badge($"{order}", Tone.Honey, DotRadius);
            _dots.Add(dot.On(Anchor.Bottom, y: _height * GetShare(order)));
        }
    }

    /// <summary>Fills the bar up to the next order. At the end of a series, opens the chest and waits until the player has taken its contents.</summary>
    /// <param name="from">The number of completed orders at which the bar starts.</param>
    /// <param name="to">The number of completed orders at which it ends.</param>
    /// <param name="reward">The contents of the chest, or null to leave it closed.</param>
    public async Task PlayBarAnim(int from, int to, FakeStack? reward = null)
    {
        if (to < 1 || to > _maxCompleted)
            return;
        SetState(from);
        await _bar.Animate(GetShare(from), GetShare(to), .3f, share => _bar.Value = share, Ease.Linear).InRealTime().Ended;
        SetState(to);
        if (to < _maxCompleted)
            return;
        if (reward == null)
            _chest.Pulse();
        else
            await _chest.Open(reward);
    }

    /// <summary>Fills the bar from the first order to the last one, and repeats this while a condition is true. Then shows the current series again.</summary>
    public async Task PlayLoopedBarAnim(Func<bool> condition)
    {
        while (condition() && !IsDestroyed)
        {
            SetState(0);
            for (int order = 1; order <= _maxCompleted && condition(); order++)
                await PlayBarAnim(order - 1, order);
            await Wait.RealSeconds(.3f);
        }
        if (!IsDestroyed)
            Setup();
    }

    /// <summary>Returns how much of the bar is filled after this number of completed orders, from 0 to 1.</summary>
    float GetShare(int completed)
    {
        if (completed < 1)
            return 0;
        if (completed >= _maxCompleted)
            return 1;
        // The first dot stands on the lower end of the bar. The other orders share the rest of the bar equally.
        float step = (_height - DotRadius) / (_maxCompleted - 1);
        return (DotRadius + (completed - 1) * step) / _height;
    }
}

using Corvane.Gui.Shell;

namespace Corvane.Gui.Trade;

/// <summary>Shows the progress of a series of orders: a vertical bar that leads up to the chest which the player gets for the whole series.</summary>
public sealed class BureauOrderProgressView : UIComponent
{
    const float Width = 200, BarWidth = 36;

    /// <summary>How much of the bar is filled after the first order, in UI units. The other orders share the rest equally.</summary>
    const float FirstStep = DotRadius;

    /// <summary>The radius of the dots on the bar, one for each order. The lowest one begins at the end of the bar.</summary>
    const float DotRadius = 30;

    readonly Bar _bar = new(Tone.Honey, BarWidth, isVertical: true);
    readonly Panel _dots = new();

    /// <summary>The chest above the bar, with its main contents behind it.</summary>
    readonly Panel _award = new();
    readonly Label _count = Lettering.Outlined("", 34);
    readonly Image _chest;
    readonly Sprite? _closedChest, _openChest;
    readonly float _height;
    int _maxCompleted;

    /// <param name="height">The height of the bar, in UI units.</param>
    public BureauOrderProgressView(float height)
    {
        _height = height;
        var chest = ArchitectureBureauData.Instance.ordersReward;
        var prizes = new Row { Gap = -36, Align = new(.5f) };
        foreach (var prize in chest.PossibleReward.Where(stack => stack.stackType == StackType.SpecialItem))
            prizes.Add(Icons.Image(prize.GetIcon(), 112));
        _chest = Icons.Image(chest.icon.guid, 176);
        _closedChest = _chest.Sprite;
        _openChest = IconExtentions.GetSpriteByName(chest.icon.guid + "Open") ?? _closedChest;
        _award.Add(prizes.On(Anchor.Top, y: -148), _chest.On(Anchor.Top, y: -62));
        Rect.Size = new(Width, height);
        Children =
        [
            _bar.Sized(BarWidth, height),
            _dots.In(Anchor.Fill),
            _award.Sized(Width, 10).In(Anchor.Top),
            _count.On(Anchor.Bottom, y: -34)
        ];
    }

    public void Setup()
    {
        _maxCompleted = ArchitectureBureau.InstanceReadonly.targetCount;
        SetState(ArchitectureBureau.InstanceReadonly.completed);
    }

    public void SetState(int completed)
    {
        _bar.Value = GetShare(completed);
        _count.Localized(GlobalKeys.Relative[completed, _maxCompleted]);
        _count.Object.Active = completed >= 1 && completed < _maxCompleted;
        _chest.Sprite = _closedChest;
        _dots.Object.DestroyChildren();
        // The last order gets no dot, because the chest marks it.
        for (int i = 1; i < _maxCompleted; i++)
            _dots.Add((completed >= i ? Badge.Check(DotRadius) : new Badge($"{i}", Tone.Honey, DotRadius)).On(Anchor.Bottom, y: _height * GetShare(i)));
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
            _award.Pulse();
        else
            await OpenChest(reward);
    }

    async Task OpenChest(FakeStack reward)
    {
        _chest.Sprite = _openChest;
        await _award.Pulse().Ended;
        var awards = await ScreenController.Screen<AwardsScreen>().Show(new AwardsScreen.Gift(reward.items, "william", held: reward, hidesTexts: true));
        // Keeps the chest open until the screen with its contents has faded in.
        await Wait.RealSeconds(.3f);
        SetState(_maxCompleted);
        await awards;
    }

    /// <summary>Fills the bar from the first order to the last one, and repeats this while a condition is true.</summary>
    public async Task PlayLoopedBarAnim(Func<bool> condition)
    {
        while (condition() && !IsDestroyed)
        {
            SetState(0);
            for (int i = 1; i <= _maxCompleted && condition(); i++)
                await PlayBarAnim(i - 1, i);
            await Wait.RealSeconds(.3f);
        }
        if (!IsDestroyed)
            Setup();
    }

    /// <summary>Returns how much of the bar is filled after this number of completed orders, from 0 to 1.</summary>
    float GetShare(int order)
    {
        if (order < 1)
            return 0;
        if (order >= _maxCompleted)
            return 1;
        float step = (_height - FirstStep) / (_maxCompleted - 1);
        return (FirstStep + (order - 1) * step) / _height;
    }
}

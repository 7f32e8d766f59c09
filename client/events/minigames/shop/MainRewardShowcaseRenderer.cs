using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>Shows the main rewards of an event. Those that are still available come first.</summary>
public sealed class MainRewardShowcaseRenderer(int most = int.MaxValue) : WalletBlockRenderer
{
    readonly SimpleList<EventMainRewardView, EventMainRewardView.Data> _mainRewards =
        new(() => new()) { container = new Panel { With = [new Row { Gap = 24, FitsWidth = true, FitsHeight = true }], Rect = { Anchor = Anchor.TopLeft } } };

    public IEnumerable<EventMainRewardView> MainRewards => _mainRewards.Elements;

    public override void UpdateView()
    {
        Object.Active = Promo is IEventWithMainRewardBehavior;
        if (Promo is not IEventWithMainRewardBehavior { MainRewardProgress: { } prizes } behavior
            || Object.GetAbove<UIScreen>(inactive: true) is not { } screen)
            return;
        _mainRewards.SetData(prizes.MainRewards.Select((_, index) => index).OrderBy(index => !prizes.IsAvailableReward(index)).Take(most)
            .Select(index => new EventMainRewardView.Data(index, behavior, screen)));
    }

    protected override void OnCreate() => Object.AddChild(_mainRewards.container);
}

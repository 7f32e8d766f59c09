using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>Shows the main rewards of an event. Those that are still available come first.</summary>
/// <param name="most">The maximum number of rewards to show.</param>
public sealed class MainRewardShowcaseRenderer(int most = int.MaxValue) : WalletBlockRenderer
{
    readonly SimpleList<EventMainRewardView, EventMainRewardView.Data> _mainRewards = new(() => new())
    {
        container = new Panel { With = [new Row { Gap = 24, FitsWidth = true, FitsHeight = true }], Rect = { Anchor = Anchor.TopLeft } }
    };

    public override void UpdateView()
    {
        var behavior = Promo as IEventWithMainRewardBehavior;
        Object.Active = behavior != null;
        // When the event has ended, its progress is gone. The rewards stay visible until the screen closes.
        if (behavior?.MainRewardProgress is not { } prizes)
            return;
        var screen = Object.GetAbove<UIScreen>(inactive: true)!;
        var indices = Enumerable.Range(0, prizes.MainRewards.Count()).OrderByDescending(prizes.IsAvailableReward).Take(most);
        _mainRewards.SetData(indices.Select(index => new EventMainRewardView.Data(index, behavior, screen)));
    }

    protected override void OnCreate() => Object.AddChild(_mainRewards.container);
}

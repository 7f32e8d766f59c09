using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>All awards on the way through an event, and how far the next one is.</summary>
public sealed class RewardsChainScreen : UIScreen, IScreenSetup<RewardsChainScreen.Data>
{
    const int MostInRow = 5;

    static readonly Lkey Header = "Rewards along the way";

    readonly Popup _popup = new("", 1140, 730);
    readonly TimeLabel _timer = new("", Palette.Cocoa, 30);
    readonly ProgressBar _progress = new(new Bar(Tone.Honey, 44));
    readonly ItemStackView _targetItemView = new(92);
    readonly SimpleList _rewards = new() { prefab = () => new ChainRewardItemView(), With = [new Grid { CellSize = ChainRewardItemView.Size, Gap = new(8, 22), Columns = MostInRow }] };

    public RewardsChainScreen()
    {
        _popup.Closing = Close;
        _popup.Board.Localized(Header);
        _popup.Content.Add(new Pill(52, _timer).Around(570, 92), _progress.bar!.Around(500, 166, 720, 44), _targetItemView.Around(930, 166), _rewards.At(64, 240, 1020, 420));
        Children = [_popup];
    }

    public Task Setup(Data data)
    {
        _timer.Localized(data.timeRange is { } range ? new LTimeLeft(range.end) : null);
        _progress.SetProgress(data.currentPoints, data.targetPoints);
        int last = data.awards.Count - 1;
        _rewards.SetData(data.awards.Select((award, index) => new ChainRewardItemView.Data(
            award, index < data.currentStage ? ChainRewardItemView.ViewStyle.Done : index == data.currentStage ? ChainRewardItemView.ViewStyle.Active : ChainRewardItemView.ViewStyle.Lock, index < last)));
        if (data.awards.At(data.currentStage) is { exists: true } target)
            _targetItemView.SetData(target);
        return Task.CompletedTask;
    }

    /// <param name="timeRange">Of the event.</param>
    /// <param name="awards">From the first to the last.</param>
    /// <param name="currentStage">The award that comes next.</param>
    /// <param name="currentPoints">On the way there.</param>
    /// <param name="targetPoints">Needed for it.</param>
    public sealed record Data(TimeRange? timeRange, IReadOnlyList<ItemStack> awards, int currentStage, int currentPoints, int targetPoints);
}

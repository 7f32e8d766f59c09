using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>Lists the awards of all stages of an event, with the progress to the next one.</summary>
public sealed class RewardsChainScreen : UIScreen, IScreenSetup<RewardsChainScreen.Data>
{
    const int MostInRow = 5;

    static readonly Lkey Header = "Rewards along the way";

    readonly Popup _popup = new("", 1140, 730);
    readonly TimeLabel _timer = new("", Palette.Cocoa, 30);
    readonly ProgressBar _progress = new(new Bar(Tone.Honey, 44));
    readonly ItemStackView _targetItemView = new(92);
    readonly SimpleList _rewards = new()
    {
        prefab = () => new ChainRewardItemView(),
        With = [new Grid { CellSize = ChainRewardItemView.Size, Gap = new(8, 22), Columns = MostInRow }]
    };

    public RewardsChainScreen()
    {
        _popup.Closing = Close;
        _popup.Board.Localized(Header);
        _popup.Content.Add(
            new Pill(52, _timer).Around(570, 92),
            _progress.bar!.Around(500, 166, 720, 44),
            _targetItemView.Around(930, 166),
            _rewards.At(64, 240, 1020, 420));
        Children = [_popup];
    }

    public Task Setup(Data data)
    {
        _timer.Localized(data.timeRange is { } range ? new LTimeLeft(range.end) : null);
        _progress.SetProgress(data.currentPoints, data.targetPoints);
        int last = data.awards.Count - 1;
        _rewards.SetData(data.awards.Select((award, index) => new ChainRewardItemView.Data(
            award,
            index < data.currentStage ? ChainRewardItemView.ViewStyle.Done
                : index == data.currentStage ? ChainRewardItemView.ViewStyle.Active
                : ChainRewardItemView.ViewStyle.Lock,
            index < last)));
        if (data.awards.At(data.currentStage) is { exists: true } target)
            _targetItemView.SetData(target);
        return Task.CompletedTask;
    }

    /// <param name="timeRange">The time in which the event runs.</param>
    /// <param name="awards">The awards of all stages, in order.</param>
    /// <param name="currentStage">The index of the next award.</param>
    /// <param name="currentPoints">The player's points towards the next award.</param>
    /// <param name="targetPoints">The points that the next award needs.</param>
    public sealed record Data(TimeRange? timeRange, IReadOnlyList<ItemStack> awards, int currentStage, int currentPoints, int targetPoints);
}

/*
 * Shows one round of awards, which StageAwardList.GetRound prepares and EventChainAwardRenderer
 * passes on when an award on the path is clicked. The constructor builds the fixed layout, and
 * Setup fills it from Data. Stage numbers here are positions in the list, not counts over the
 * whole event.
 */
namespace Corvane.Gui.Events;

/// <summary>Lists the awards of all stages of an event, with the progress to the next one.</summary>
public sealed class RewardsChainScreen : PopupScreen, IScreenSetup<RewardsChainScreen.Data>
{
    /// <summary>
    /// Five cells of 196 and four gaps of 8 make 1012. A sixth would need 1216, more than the
    /// popup's width of 1140.
    /// </summary>
    const int MostInRow = 5;

    static readonly Lkey Header = "Rewards along the way";

    readonly TimeLabel _timer = new("", Palette.Cocoa, 30);
    readonly ProgressBar _progress = new(new Bar(Tone.Honey, 44));
    readonly ItemStackView _targetItemView = new(92);
    readonly SimpleList _rewards = new()
    {
        prefab = () => new ChainRewardItemView(),
        With = [new Grid { CellSize = ChainRewardItemView.Size, Gap = new(8, 22), Columns = MostInRow }]
    };

    public RewardsChainScreen() : base(Header, 1140, 730)
    {
        var nextAward = new Row { Gap = 24, Align = new(.5f), Children = [_progress.bar!.Sized(720, 44), _targetItemView] };
        Content.Add(
            new Pill(52, _timer).On(Anchor.Top, y: 92),
            nextAward.Sized(height: 92).In(Anchor.FillTop, new(0, 120, 0, 0)),
            _rewards.In(Anchor.Fill, new(64, 240, 28, 0)));
    }

    public Task Setup(Data data)
    {
        _timer.Localized(data.timeRange is { } range ? new LTimeLeft(range.end) : null);
        _progress.SetProgress(data.currentPoints, data.targetPoints);
        _rewards.SetData(data.awards.Select((award, index) =>
        {
            // With seven awards and currentStage 2, items 0 and 1 are done, 2 is active and 3 to 6
            // are locked. Item 6 has no arrow.
            var style = index < data.currentStage ? ChainRewardItemView.ViewStyle.Done
                : index == data.currentStage ? ChainRewardItemView.ViewStyle.Active
                : ChainRewardItemView.ViewStyle.Lock;
            return new ChainRewardItemView.Data(award, style, HasNext: index < data.awards.Count - 1);
        }));
        // An unknown award leaves the target view as it is.
        if (data.awards.At(data.currentStage) is { exists: true } target)
            _targetItemView.SetData(target);
        return Task.CompletedTask;
    }

    /// <param name="currentStage">The index of the next award.</param>
    public sealed record Data(TimeRange? timeRange, IReadOnlyList<ItemStack> awards, int currentStage, int currentPoints, int targetPoints);
}

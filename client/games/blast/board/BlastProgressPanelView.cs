namespace Corvane.Gui.Games;

/// <summary>The panel left of the puzzle board: the remaining moves, the truck with a crate for each goal and, in events, the score.</summary>
public sealed class BlastProgressPanelView : UIComponent, IBlastLevelProvider
{
    internal static readonly Lkey<int> Round = "Round [0]";

    /// <summary>The distance of the moves counter and the truck from the left edge, in UI units.</summary>
    const float Left = 28;

    readonly BlastScoreBlockView _scoreBlock = new();

    /// <summary>Scales the truck for narrow windows. The scale of the truck itself is animated when it drives away.</summary>
    readonly Panel _truckContainer = new();

    GoalTruck? _truck;

    public BlastProgressPanelView()
    {
        this.In(Anchor.Fill);
        this.Add(MovesCount.At(Left, 30), _scoreBlock, _truckContainer.Sized(520, 824).In(Anchor.BottomLeft, new(Left, 0, 0, 24)));
    }

    /// <summary>The level of the round. The counter for the moves and the crates read it from here.</summary>
    public BlastLevel? Level { get; private set; }

    public BlastMovesCount MovesCount { get; } = new();

    public IReadOnlyList<BlastProgressView> GoalViews { get; private set; } = [];

    /// <summary>The truck of the current round. There is none before the first <see cref="Setup"/>.</summary>
    public GoalTruck Truck => _truck ?? throw new InvalidOperationException("No round has been set up.");

    /// <param name="number">The number of the round, shown on the truck's number plate.</param>
    /// <param name="scoreData">The score to show, or null if the round gives no points.</param>
    public sealed record Data(BlastLevel level, int number, BlastScoreBlockView.Data? scoreData = null);

    /// <summary>Adapts the panel to the size of the window.</summary>
    /// <param name="isNarrow">Whether there is less room beside the board. The truck is then smaller, and the score is higher up, above the board.</param>
    public void Arrange(bool isNarrow)
    {
        _scoreBlock.At(360, isNarrow ? 44 : 78);
        _truckContainer.Object.Scale = new(isNarrow ? .7f : 1);
    }

    /// <summary>Shows a new round, with a new truck.</summary>
    public void Setup(Data data)
    {
        Level = data.level;
        _scoreBlock.Object.Active = data.scoreData != null;
        if (data.scoreData is { } score)
            _scoreBlock.Setup(score);
        _truck.DestroyObject();
        // The crates don't count tiles that are still flying to them.
        _truck = BlastProgressView.CreateTruck(data.level, data.number, BlastProgressView.Type.FakeProgress);
        _truckContainer.Add(_truck.In(Anchor.TopLeft));
        GoalViews = _truck.Object.AllBelow<BlastProgressView>(inactive: true).ToArray();
        MovesCount.UpdateView();
    }

    /// <summary>Updates the remaining moves and the goals, for example after a move.</summary>
    /// <param name="level">The current state of the level. It can be a new object after a patch or a reconnection.</param>
    public void UpdateView(BlastLevel level)
    {
        Level = level;
        foreach (var goal in GoalViews)
            goal.UpdateView();
        MovesCount.UpdateView();
    }

    /// <summary>Closes the truck and drives it away, because all goals are reached.</summary>
    public Task DriveOff() => _truck.Alive()?.DriveOff() ?? Task.CompletedTask;
}

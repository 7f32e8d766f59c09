namespace Corvane.Gui.Games;

/// <summary>The panel left of the puzzle board: the remaining moves, the truck with a crate for each goal and, in events, the score.</summary>
public sealed class BlastProgressPanelView : UIComponent, IBlastLevelProvider
{
    internal static readonly Lkey<int> Round = "Round [0]";

    /// <summary>The scale of the truck in narrow windows.</summary>
    const float SmallTruck = .7f;

    readonly BlastScoreBlockView _scoreBlock = new();
    readonly Panel _truckContainer = new();
    GoalTruck? _truck;

    public BlastProgressPanelView()
    {
        this.In(Anchor.Fill);
        this.Add(MovesCount.At(28, 30), _scoreBlock, _truckContainer);
    }

    public BlastLevel? Level { get; private set; }

    public BlastMovesCount MovesCount { get; } = new();

    public IReadOnlyList<BlastProgressView> GoalViews { get; private set; } = [];

    /// <summary>The truck of the current round. Exists only after <see cref="Setup"/>.</summary>
    public GoalTruck Truck => _truck!;

    /// <param name="number">The number of the round, shown on the truck's number plate.</param>
    /// <param name="scoreData">The score to show, or null if the round gives no points.</param>
    public sealed record Data(BlastLevel level, int number, BlastScoreBlockView.Data? scoreData = null);

    public void Arrange(bool isNarrow)
    {
        _scoreBlock.At(isNarrow ? 356 : 360, isNarrow ? 44 : 78);
        _truckContainer.At(28, isNarrow ? 479 : 232);
        _truckContainer.Object.Scale = new(isNarrow ? SmallTruck : 1);
    }

    public void Setup(Data data)
    {
        Level = data.level;
        _scoreBlock.Object.Active = data.scoreData != null;
        if (data.scoreData is { } score)
            _scoreBlock.Setup(score);
        _truck.DestroyObject();
        // The crates don't count tiles that are still flying to them.
        _truck = BlastProgressView.CreateTruck(data.level, data.number, BlastProgressView.Type.FakeProgress).At(0, 0);
        _truckContainer.Add(_truck);
        GoalViews = [.. _truck.Crates.Select(crate => crate.Object.Get<BlastProgressView>()!)];
        MovesCount.UpdateView();
    }

    /// <param name="level">The current state of the level that was passed to <see cref="Setup"/>.</param>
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

namespace Corvane.Gui.Games;

// The start of a round. Setup shows the level, then the screen opens, and OnActivate lets the player make the first move.
public abstract partial class BlastScreen
{
    public BlastSession Session { get; private set; } = new();

    public virtual async Task Setup(BlastLevel level)
    {
        State = StateType.Open;
        Level = level;
        ResetEnding();
        ResetCheats();
        Board.UpdateField();
        UpdateExpendables();
        Progress.Setup(CreateProgressData());
        _helper.Person = await App.Assets.LoadAsync<Sprite>(GlobalConfigs.Instance.characters.avani.full.guid);
    }

    protected internal override async Task OnOpen()
    {
        await base.OnOpen();
        // The duration of the round counts from here.
        Session = new();
    }

    protected internal override async Task OnActivate(bool push)
    {
        await base.OnActivate(push);
        Progress.UpdateView(Level!);
        // Not awaited: no other screen can open or close until this method ends, but shuffling can take long.
        (State == StateType.Open ? BeginRound() : TryReshuffleField()).Forget();
    }

    /// <summary>Lets the player make the first move. A round that was won before a restart is only completed.</summary>
    Task BeginRound()
    {
        TrySetState(StateType.Idle);
        return OnLevelChanged(canComplete: Level!.IsWon, enoughMoves: true);
    }

    /// <summary>The player's actions in a round, for analytics.</summary>
    public sealed class BlastSession
    {
        readonly Timestamp _startTime = Timestamp.Now;
        readonly Dictionary<BlastExpendableItemData, int> _amountByExpendable = [];

        /// <summary>The number of clicks that removed tiles. Clicks that used an item aren't counted.</summary>
        public int madeMoves { get; set; }

        public Duration TimePassed => _startTime.TimePassed;

        public IEnumerable<KeyValuePair<BlastExpendableItemData, int>> SpentExpendables => _amountByExpendable;

        public void SpendExpendable(BlastExpendableItemData expendable) =>
            _amountByExpendable[expendable] = _amountByExpendable.GetValueOrDefault(expendable) + 1;
    }
}

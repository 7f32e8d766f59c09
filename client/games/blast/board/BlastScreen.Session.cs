namespace Corvane.Gui.Games;

public abstract partial class BlastScreen
{
    public BlastSession Session { get; private set; } = new();

    protected internal override async Task OnOpen()
    {
        await base.OnOpen();
        // The duration of the round counts from here.
        Session = new();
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

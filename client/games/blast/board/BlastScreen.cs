using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Games;

/// <summary>
/// A round of the tile puzzle, from its first tap to its end. It decides nothing: each tap is a request of its mode, and what comes
/// back is shown on the <see cref="BlastBoard"/>. The level holds the final board by then, while the pieces are still on their way.
/// </summary>
/// <remarks>A round ends once: <see cref="CompleteGame"/> runs as soon as it is won, or else as the screen closes, and whoever opened the screen awaits what it gives.</remarks>
public abstract partial class BlastScreen : YardScreen<BlastScreen.GameResult?>, IScreenSetup<BlastLevel>, IDropTargetProvider, IBlastLevelProvider
{
    /// <summary>The place for the pieces, and in narrow windows.</summary>
    static readonly RectF WideTable = new(592, 92, 1008, 896), NarrowTable = new(440, 140, 952, 860);

    /// <summary>Of windows in which Avani makes room for larger pieces, and of the drawing for them.</summary>
    const float Narrow = 1600, NarrowWidth = 1440;

    readonly Figure _helper = new(App.Assets.Get<Sprite>("avani"), 560);
    readonly TileFlights _flights = new();

    /// <summary>The round is over, won or lost or left.</summary>
    bool _completed;

    /// <summary>What the round has brought; null until that is asked.</summary>
    Task<GameResult?>? _result;

    /// <summary>The player is about to say whether they leave.</summary>
    bool _isAsking;

    protected BlastScreen()
    {
        Board = new() { Clicked = position => OnClickTile(position).Forget() };
        _expendables = new() { prefab = () => new BlastExpendableItemView(), With = [new Column { Gap = 16, Reversed = true }], OnClickItem = index => OnClickExpendable(index).Forget() };
        _expendableMode = new(ExitExpendableMode);
        Cross = RoundButton.Close(Close);
        Sheet.Add(
            Progress, Board, _helper.OnFoot(1764, 1020), _expendables, _expendableMode, Settings, Cross, _flights);
    }

    /// <summary>What a mode tells of a round that has ended.</summary>
    public abstract class GameResult;

    public enum StateType
    {
        /// <summary>It is being set up.</summary>
        Open = 0,

        /// <summary>The player thinks.</summary>
        Idle = 1,

        /// <summary>At least one move is being shown.</summary>
        Removing = 2,
        Reshuffle = 3,
        BuyMoves = 4,
        BuyExpendable = 5,

        /// <summary>Something waits for the cell that it shall be used on.</summary>
        ApplyExpendable = 6,
        Cheat = 7,

        /// <summary>The round is over. Nothing leads back from here.</summary>
        Close = 9,
    }

    /// <summary>Avani stands beside the board.</summary>
    public static bool HasHelper => ScreenWidth >= Narrow;

    public StateType State
    {
        get;
        private set
        {
            field = value;
            Board.IsMoving = value == StateType.Removing;
        }
    }

    public BlastBoard Board { get; }

    public BlastLevel? Level { get => Board.Level; private set => Board.Level = value; }

    public BlastSession Session { get; private set; } = new();

    public BlastProgressPanelView Progress { get; } = new();

    public BlastMovesCount MovesCount => Progress.MovesCount;

    public SettingsView Settings { get; } = new();

    public RoundButton Cross { get; }

    /// <summary>The player has given the round up.</summary>
    protected bool HasLeft { get; private set; }

    /// <summary>For the statistics.</summary>
    protected abstract LocationType DefaultLocation { get; }

    protected abstract IEnumerable<BlastExpendableItemData> AvailableExpendables { get; }

    /// <summary>The level as the profile has it now. A patch or a new connection may have brought another object.</summary>
    protected abstract BlastLevel? CurrentLevel { get; }

    // What a mode does

    protected abstract Task<Blast.RemoveTileResponse> RemoveTile(int x, int y);

    protected abstract Task<List<BlastField.ReshuffledItem>?> ReshuffleField();

    protected abstract Task<Blast.RemoveTileResponse> ApplyExpendableItem(int x, int y, BlastExpendableItemData expendable);

    /// <returns>The moves that the player got; an empty stack for none.</returns>
    protected abstract Task<ItemStack> ShowBuyMovesScreen();

    /// <returns>Whether the player leaves the round.</returns>
    protected abstract Task<bool> ShowCompleteScreen();

    /// <summary>Ends the round in the profile.</summary>
    protected abstract Task<GameResult?> CompleteGame();

    protected abstract BlastProgressPanelView.Data CreateProgressData();

    /// <summary>All is sorted: the truck drives off, and Avani jumps for joy.</summary>
    protected virtual Task Celebrate()
    {
        _helper.Animate(0, 3 * MathF.PI, 1.2f, time => _helper.Rect.Shift = new(0, 50 * MathF.Abs(MathF.Sin(time))), Ease.Linear).InRealTime();
        return Progress.DriveOff();
    }

    public virtual async Task Setup(BlastLevel level)
    {
        (State, Level) = (StateType.Open, level);
        (_completed, HasLeft, _removing, _result) = (false, false, 0, null);
        ResetCheats();
        Board.Show();
        UpdateExpendables();
        Progress.Setup(CreateProgressData());
        _helper.Person = await App.Assets.LoadAsync<Sprite>(GlobalConfigs.Instance.characters.avani.full.guid);
    }

    /// <summary>A click beside the board ends no round.</summary>
    public override void OutsideClick()
    {
    }

    /// <summary>Ends the round. The player is asked first, unless it is over already.</summary>
    public override void Close() => CloseRound().Forget();

    /// <summary>Where flying pieces and moves go. A goal that was reached before the move gets nothing more.</summary>
    public IDropTarget? GetDropTarget(ItemStack stack) => stack.stackType switch
    {
        StackType.BlastScore => GetProgressView(stack.blastGoal),
        StackType.BlastMoves => MovesCount,
        _ => null,
    };

    public BlastProgressView? GetProgressView(BlastGoal goal) => _needGoals.Contains(goal) ? Progress.GoalViews.FirstOrDefault(view => view.BlastGoal == goal) : null;

    protected internal override async Task OnOpen()
    {
        await base.OnOpen();
        Session = new();
    }

    protected internal override async Task OnActivate(bool push)
    {
        await base.OnActivate(push);
        Progress.UpdateView(Level!);
        bool isNew = State == StateType.Open;
        if (isNew)
            State = StateType.Idle;
        // All screens wait for this step, so it can't wait for the board.
        (isNew && Level!.IsWon ? OnLevelChanged(canComplete: true, enoughMoves: true) : TryReshuffleField()).Forget();
    }

    protected internal override async Task OnClose()
    {
        State = StateType.Close;
        try
        {
            using (ScreenController.LockScreen())
                SetResultInternal(Level is { IsStarted: true } ? await CompleteOnce() : null);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // Whoever opened the board goes on without a result. A board that can't be left helps nobody.
            Log.Exception(failure, this);
        }
        await base.OnClose();
    }

    protected override Task PlayOpenAnim()
    {
        YardBackdrop.Walk?.GoTo(Progress.Truck, _helper);
        return base.PlayOpenAnim();
    }

    protected override void Arrange()
    {
        bool isNarrow = !HasHelper;
        float width = isNarrow ? NarrowWidth : Width;
        Fit(width);
        Settings.At(width - 186, 26);
        Cross.At(width - 94, 26);
        Progress.Arrange(isNarrow);
        _helper.Object.Active = !isNarrow;
        _expendables.At(isNarrow ? 104 : 1664, isNarrow ? 236 : 836, 212, 196);
        _expendableMode.Around(isNarrow ? 834 : WideTable.Center.X, isNarrow ? 60 : 62, 980, 116);
        _expendableMode.Object.Scale = new(isNarrow ? .82f : 1);
        Board.Arrange(isNarrow ? NarrowTable : WideTable);
    }

    /// <summary>The mode's module has changed, and not by a move that is being shown.</summary>
    protected void OnModuleChanged()
    {
        if (State != StateType.Idle || _completed)
            return;
        Level = CurrentLevel;
        if (Level is not { IsStarted: true } level)
        {
            // The profile knows nothing of this round any more.
            Close();
            return;
        }
        Board.UpdateField();
        Progress.UpdateView(Level!);
        OnLevelChanged(level.CanComplete, level.moves > 0).Forget();
    }

    /// <summary>The round is over, whatever the player was about to do.</summary>
    protected async Task EndRound()
    {
        _completed = true;
        // Nobody could answer a question that lies over the board: it locks all screens while it waits to be on top.
        await PromoEnd.Uncover(this);
        Close();
        await this;
    }

    /// <summary>A round that is won counts at once, before all of it was seen.</summary>
    Task<GameResult?> CompleteOnce()
    {
        if (_result == null && Level is { IsWon: true } won)
            Level = won.Copy();
        return _result ??= CompleteGame();
    }

    /// <summary>After each move: the round may be over, or out of moves, or out of groups.</summary>
    async Task OnLevelChanged(bool canComplete, bool enoughMoves)
    {
        if (_completed)
            return;
        if (canComplete || !enoughMoves && !await TryBuyMoves())
        {
            _completed = true;
            if (canComplete)
                _ = CompleteOnce();
            Close();
        }
        else
            await TryReshuffleField();
    }

    async Task<bool> TryBuyMoves()
    {
        ItemStack bought;
        using (new StateScope(this, StateType.BuyMoves))
            bought = await ShowBuyMovesScreen();
        if (!bought.exists)
            return false;
        DropSystem.Drop([bought], Board.Middle.ScreenAt(.5f, .5f), this, waitDelay: 0);
        return true;
    }

    async Task CloseRound()
    {
        // A second press while the player is being asked.
        if (State == StateType.Close || _isAsking)
            return;
        // The round may end while the player is being asked.
        if (!_completed && Level is { IsStarted: true } && !(HasLeft = await AskToLeave()) && !_completed)
            return;
        if (State == StateType.Close)
            return;
        State = StateType.Close;
        _completed = true;
        using (ScreenController.LockScreen())
        {
            while (opened && !active && !IsDestroyed)
                await 0f;
            await _flights.WaitComplete();
            await DropSystem.WaitComplete();
            if (Level?.CanComplete == true)
                await Celebrate();
        }
        if (!IsDestroyed)
            base.Close();
    }

    async Task<bool> AskToLeave()
    {
        _isAsking = true;
        try
        {
            return await ShowCompleteScreen();
        }
        finally
        {
            _isAsking = false;
        }
    }

    /// <summary>Puts the board into a state, and back into the one before. Once the round is over, it stays so.</summary>
    readonly struct StateScope : IDisposable
    {
        readonly BlastScreen _screen;
        readonly StateType _before;

        public StateScope(BlastScreen screen, StateType state)
        {
            (_screen, _before) = (screen, screen.State);
            Set(state);
        }

        public void Dispose() => Set(_before);

        void Set(StateType state)
        {
            if (_screen.State != StateType.Close)
                _screen.State = state;
        }
    }

    /// <summary>What the player has done in a round, for the statistics.</summary>
    public sealed class BlastSession
    {
        readonly Timestamp _startTime = Timestamp.Now;
        readonly Dictionary<BlastExpendableItemData, int> _amountByExpendable = [];

        /// <summary>Taps that took something.</summary>
        public int madeMoves { get; set; }

        public Duration TimePassed => _startTime.TimePassed;

        public IEnumerable<KeyValuePair<BlastExpendableItemData, int>> SpentExpendables => _amountByExpendable;

        public void SpendExpendable(BlastExpendableItemData expendable) => _amountByExpendable[expendable] = _amountByExpendable.GetValueOrDefault(expendable) + 1;
    }
}

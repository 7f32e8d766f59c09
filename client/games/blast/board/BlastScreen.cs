using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

/// <summary>A round of the tile puzzle, from the first click to the end. Clicks send requests, whose results the <see cref="BlastBoard"/> animates.</summary>
/// <remarks>
/// Subclasses provide the requests for everyday rounds and for events. This part sets up the screen. The other parts of the class play
/// the moves, let the player use items, shuffle the board and end the round, each with the fields that only they need.
/// </remarks>
public abstract partial class BlastScreen : YardScreen<BlastScreen.GameResult?>,
    IScreenSetup<BlastLevel>, IDropTargetProvider, IBlastLevelProvider, IModalScreen
{
    /// <summary>The smallest window width at which the helper Avani is shown, in UI units. Without her, there is room for larger tiles.</summary>
    const float LeastWidthForHelper = 1600;

    static readonly Layout WithHelper = new(Width, Table: new(592, 92, 1008, 896), Items: new(1664, 836), ItemBar: new(1096, 62), ItemBarScale: 1);
    static readonly Layout WithoutHelper = new(1440, Table: new(440, 140, 952, 860), Items: new(104, 236), ItemBar: new(834, 60), ItemBarScale: .82f);

    readonly Figure _helper = new(App.Assets.Get<Sprite>("avani"), 560);
    readonly TileFlights _flights = new();

    protected BlastScreen()
    {
        Board = new() { Clicked = position => OnClickTile(position).Forget() };
        _expendables = new()
        {
            prefab = () => new BlastExpendableItemView(),
            With = [new Column { Gap = 16, Reversed = true }],
            OnClickItem = index => OnClickExpendable(index).Forget()
        };
        _expendableMode = new(ExitExpendableMode);
        Cross = RoundButton.Close(Close);
        Sheet.Add(
            Progress,
            Board,
            _helper.OnFoot(1764, 1020),
            _expendables,
            _expendableMode,
            new Row { Gap = 20, Children = [Settings, Cross] }.In(Anchor.TopRight, new(0, 26, 22, 0)),
            _flights);
    }

    /// <summary>The result of a round. Everyday rounds and events have their own subclasses.</summary>
    public abstract class GameResult;

    public enum StateType
    {
        /// <summary>The round is being set up.</summary>
        Open = 0,

        /// <summary>The screen waits for the player's next move.</summary>
        Idle = 1,

        /// <summary>At least one move is being animated.</summary>
        Removing = 2,
        Reshuffle = 3,
        BuyMoves = 4,
        BuyExpendable = 5,

        /// <summary>The player has selected an item and must click the cell to use it on.</summary>
        ApplyExpendable = 6,
        Cheat = 7,

        /// <summary>The round has ended. This state is final.</summary>
        Close = 9,
    }

    /// <summary>Whether the window is wide enough to show the helper Avani beside the board.</summary>
    public static bool HasHelper => ScreenWidth >= LeastWidthForHelper;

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

    /// <summary>The location that analytics record for purchases on this screen.</summary>
    protected abstract LocationType DefaultLocation { get; }

    protected abstract IEnumerable<BlastExpendableItemData> AvailableExpendables { get; }

    /// <summary>The level in the player's profile. It can be a new object after a patch or a reconnection.</summary>
    protected abstract BlastLevel? CurrentLevel { get; }

    // The requests and dialogs that differ between everyday rounds and events

    protected abstract Task<Blast.RemoveTileResponse> RemoveTile(int x, int y);

    protected abstract Task<List<BlastField.ReshuffledItem>?> ReshuffleField();

    protected abstract Task<Blast.RemoveTileResponse> ApplyExpendableItem(int x, int y, BlastExpendableItemData expendable);

    /// <summary>Offers more moves to a player who has none left.</summary>
    /// <returns>The moves that the player got, or an empty stack.</returns>
    protected abstract Task<ItemStack> ShowBuyMovesScreen();

    /// <summary>Asks the player whether to leave the round.</summary>
    protected abstract Task<bool> ShowCompleteScreen();

    /// <summary>Ends the round on the server.</summary>
    /// <returns>The result, or null if the event ended too early for the round to count.</returns>
    protected abstract Task<GameResult?> CompleteGame();

    protected abstract BlastProgressPanelView.Data CreateProgressData();

    /// <summary>Animates the end of a won round: the truck drives away, and Avani jumps for joy.</summary>
    protected virtual Task Celebrate()
    {
        _helper.Animate(0, 3 * MathF.PI, 1.2f, time => _helper.Rect.Shift = new(0, 50 * MathF.Abs(MathF.Sin(time))), Ease.Linear).InRealTime();
        return Progress.DriveOff();
    }

    public virtual async Task Setup(BlastLevel level)
    {
        State = StateType.Open;
        Level = level;
        // The screen stays in memory after a round, so all parts of the class begin anew here.
        _removing = 0;
        ResetEnding();
        ResetCheats();
        Board.Show();
        UpdateExpendables();
        Progress.Setup(CreateProgressData());
        _helper.Person = await App.Assets.LoadAsync<Sprite>(GlobalConfigs.Instance.characters.avani.full.guid);
    }

    /// <summary>Returns the target to which removed tiles or additional moves fly: the crate of the tiles' goal, or the moves counter.</summary>
    /// <returns>Null if the goal was already reached before the move.</returns>
    public IDropTarget? GetDropTarget(ItemStack stack) => stack.stackType switch
    {
        StackType.BlastScore => GetProgressView(stack.blastGoal),
        StackType.BlastMoves => MovesCount,
        _ => null,
    };

    public BlastProgressView? GetProgressView(BlastGoal goal) =>
        _needGoals.Contains(goal) ? Progress.GoalViews.FirstOrDefault(view => view.BlastGoal == goal) : null;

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
        // A round that was won before a restart only needs to be completed.
        // Neither task is awaited: no other screen can open or close until this method ends, but shuffling can take long.
        if (isNew && Level!.IsWon)
            OnLevelChanged(canComplete: true, enoughMoves: true).Forget();
        else
            TryReshuffleField().Forget();
    }

    protected override Task PlayOpenAnim()
    {
        YardBackdrop.Transition?.GoTo(Progress.Truck, _helper);
        return base.PlayOpenAnim();
    }

    protected override void Arrange()
    {
        bool hasHelper = HasHelper;
        var layout = hasHelper ? WithHelper : WithoutHelper;
        Fit(layout.Width);
        Progress.Arrange(isNarrow: !hasHelper);
        _helper.Object.Active = hasHelper;
        _expendables.At(layout.Items.X, layout.Items.Y, 212, 196);
        _expendableMode.Around(layout.ItemBar.X, layout.ItemBar.Y);
        _expendableMode.Object.Scale = new(layout.ItemBarScale);
        Board.Arrange(layout.Table);
    }

    /// <summary>Updates the board after its module in the profile has changed. Does nothing during a move, whose animations show the changes.</summary>
    protected void OnModuleChanged()
    {
        if (State != StateType.Idle || _completed)
            return;
        Level = CurrentLevel;
        if (Level is not { IsStarted: true } level)
        {
            // The round no longer exists in the profile.
            Close();
            return;
        }
        Board.UpdateField();
        Progress.UpdateView(Level!);
        OnLevelChanged(level.CanComplete, level.moves > 0).Forget();
    }

    /// <summary>The places that depend on the width of the window, in UI units from the top left of the <see cref="YardScreen{T}.Sheet"/>.</summary>
    /// <param name="Items">The top left corner of the first item that can be used on the board.</param>
    /// <param name="ItemBar">The centre of the bar that describes the selected item.</param>
    sealed record Layout(float Width, RectF Table, Vector2 Items, Vector2 ItemBar, float ItemBarScale);

    /// <summary>Sets the state of the screen, and restores the previous one when disposed. Has no effect after the end of the round.</summary>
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
}

using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

/// <summary>A round of the tile puzzle, from the first click to the end. Clicks send requests, whose results the <see cref="BlastBoard"/> animates.</summary>
/// <remarks>
/// Subclasses provide the requests for everyday rounds and for events. This part sets up the screen and keeps its state. The other parts play the moves,
/// show their rewards, let the player use items, shuffle the board and end the round. Each declares the fields and requests that only it needs.
/// </remarks>
public abstract partial class BlastScreen : YardScreen<BlastScreen.GameResult?>,
    IScreenSetup<BlastLevel>, IDropTargetProvider, IBlastLevelProvider, IModalScreen
{
    /// <summary>The smallest window width at which the helper Avani is shown, in UI units. Without her, there is room for larger tiles.</summary>
    const float LeastWidthForHelper = 1600;

    readonly Figure _helper = new(App.Assets.Get<Sprite>("avani"), 560);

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

        /// <summary>The round has ended, and the screen closes. This state is final: only the setup of the next round leaves it.</summary>
        Close = 9,
    }

    /// <summary>Whether the window is wide enough to show the helper Avani beside the board.</summary>
    public static bool HasHelper => ScreenWidth >= LeastWidthForHelper;

    public StateType State
    {
        get;
        private set
        {
            bool hasEnded = field == StateType.Close && value != StateType.Open;
            if (hasEnded)
                return;
            field = value;
            Board.IsMoving = value == StateType.Removing;
        }
    }

    public BlastBoard Board { get; }

    /// <summary>The level on the board. Null before the first round, and if the profile no longer contains the round.</summary>
    public BlastLevel? Level { get => Board.Level; private set => Board.Level = value; }

    public BlastSession Session { get; private set; } = new();

    public BlastProgressPanelView Progress { get; } = new();

    public BlastMovesCount MovesCount => Progress.MovesCount;

    public SettingsView Settings { get; } = new();

    public RoundButton Cross { get; }

    /// <summary>The level in the player's profile. It can be a new object after a patch or a reconnection.</summary>
    protected abstract BlastLevel? CurrentLevel { get; }

    protected abstract BlastProgressPanelView.Data CreateProgressData();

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

    protected override Task PlayOpenAnim()
    {
        YardBackdrop.Transition?.GoTo(Progress.Truck, _helper);
        return base.PlayOpenAnim();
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
        Progress.UpdateView(level);
        OnLevelChanged(level.CanComplete, level.moves > 0).Forget();
    }

    /// <summary>Animates the end of a won round: the truck drives away, and Avani jumps for joy.</summary>
    protected virtual Task Celebrate()
    {
        _helper.Animate(0, 3 * MathF.PI, 1.2f, time => _helper.Rect.Shift = new(0, 50 * MathF.Abs(MathF.Sin(time))), Ease.Linear).InRealTime();
        return Progress.DriveOff();
    }

    protected override void Arrange()
    {
        bool hasHelper = HasHelper;
        Fit(hasHelper ? Width : 1440);
        _helper.Object.Active = hasHelper;
        Progress.Arrange(isNarrow: !hasHelper);
        Board.Arrange(hasHelper ? new(592, 92, 1008, 896) : new(440, 140, 952, 860));
        // The items are to the right of the board or, without the helper, on its left. The bar that describes the selected item is above the board.
        _expendables.At(hasHelper ? 1664 : 104, hasHelper ? 836 : 236, 212, 196);
        _expendableMode.Around(hasHelper ? 1096 : 834, hasHelper ? 62 : 60);
        _expendableMode.Object.Scale = new(hasHelper ? 1 : .82f);
    }

    /// <summary>Sets the state of the screen, and restores the previous one when disposed.</summary>
    readonly struct StateScope : IDisposable
    {
        readonly BlastScreen _screen;
        readonly StateType _before;

        public StateScope(BlastScreen screen, StateType state)
        {
            (_screen, _before) = (screen, screen.State);
            screen.State = state;
        }

        public void Dispose() => _screen.State = _before;
    }
}

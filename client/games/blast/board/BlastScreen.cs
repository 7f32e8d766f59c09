using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

/// <summary>A round of the tile puzzle, from the first click to the end. Clicks send requests, whose results the <see cref="BlastBoard"/> animates.</summary>
/// <remarks>
/// Subclasses provide the requests for everyday rounds and for events. This file creates and arranges the parts of the screen. The other files of the class
/// have one topic each, such as State (what the screen is doing), Level (what the board shows) and Moves (what clicks on the board do).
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
        Cross = RoundButton.Close(Close);
        // BlastScreen.Expendables.cs declares the items and the bar that describes the selected one, BlastScreen.Rewards.cs the flying tiles.
        _expendables = new()
        {
            prefab = () => new BlastExpendableItemView(),
            With = [new Column { Gap = 16, Reversed = true }],
            Rect = { Size = new(212, 196) },
            OnClickItem = index => OnClickExpendable(index).Forget()
        };
        _expendableMode = new(ExitExpendableMode);
        Sheet.Add(
            Progress,
            Board,
            _helper.OnFoot(1764, 1020),
            _expendables,
            _expendableMode,
            new Row { Gap = 20, Children = [new SettingsView(), Cross] }.In(Anchor.TopRight, new(0, 26, 22, 0)),
            _flights);
    }

    /// <summary>Whether the window is wide enough to show the helper Avani beside the board.</summary>
    public static bool HasHelper => ScreenWidth >= LeastWidthForHelper;

    public BlastBoard Board { get; }
    public RoundButton Cross { get; }

    /// <summary>The remaining moves and the truck with the goals, to the left of the board.</summary>
    public BlastProgressPanelView Progress { get; } = new();
    public BlastMovesCount MovesCount => Progress.MovesCount;

    protected override Task PlayOpenAnim()
    {
        YardBackdrop.Transition?.GoTo(Progress.Truck, _helper);
        return base.PlayOpenAnim();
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
        _helper.Object.Active = hasHelper;
        Progress.Arrange(isNarrow: !hasHelper);
        // Positions count from the top left of the sheet, whose width is set first. The description of the selected item is above the board.
        if (hasHelper)
        {
            Fit(Width);
            Board.Arrange(new(592, 92, 1008, 896));
            _expendables.At(1664, 836);
            _expendableMode.Around(1096, 62);
        }
        else
        {
            Fit(1440);
            Board.Arrange(new(440, 140, 952, 860));
            _expendables.At(104, 236);
            _expendableMode.Around(834, 60);
        }
        _expendableMode.Object.Scale = new(hasHelper ? 1 : .82f);
    }
}

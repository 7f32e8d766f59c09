using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

/// <summary>A round of the tile puzzle, from the first click to the end. Clicks send requests, whose results the <see cref="BlastBoard"/> animates.</summary>
/// <remarks>
/// Subclasses provide the requests for everyday rounds and for events. This file arranges the parts of the screen. The other files of the class have one
/// topic each, such as Level (what the board shows), Moves (what clicks on the board do) and Rewards (where collected tiles fly).
/// </remarks>
public abstract partial class BlastScreen : YardScreen<BlastScreen.GameResult?>,
    IScreenSetup<BlastLevel>, IDropTargetProvider, IBlastLevelProvider, IModalScreen
{
    static readonly Layout
        WithHelper = new(SheetWidth: Width, Board: new(592, 92, 1008, 896), Items: new(1664, 836), SelectedItem: new(1096, 62), SelectedItemScale: 1),
        WithoutHelper = new(SheetWidth: 1440, Board: new(440, 140, 952, 860), Items: new(104, 236), SelectedItem: new(834, 60), SelectedItemScale: .82f);

    readonly Figure _helper = new(App.Assets.Get<Sprite>("avani"), 560);

    protected BlastScreen()
    {
        Board = new() { Clicked = position => OnClickTile(position).Forget() };
        Cross = RoundButton.Close(Close);
        // BlastScreen.Expendables.cs declares the items and the bar that describes the selected one, BlastScreen.Rewards.cs the flying tiles.
        _expendables.OnClickItem = index => OnClickExpendable(index).Forget();
        _expendableMode = new(ExitExpendableMode);
        var corner = new Row { Gap = 20, Children = [new SettingsView(), Cross] }.In(Anchor.TopRight, new(0, 26, 22, 0));
        Sheet.Add(Progress, Board, _helper.OnFoot(1764, 1020), _expendables, _expendableMode, corner, _flights);
    }

    /// <summary>Whether the window is wide enough to show the helper Avani beside the board. Without her, there is room for larger tiles.</summary>
    public static bool HasHelper => ScreenWidth >= 1600;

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
        const float Jumps = 3, JumpHeight = 50;
        // Each half wave of the sine is one jump.
        _helper.Animate(0, Jumps * MathF.PI, 1.2f, time => _helper.Rect.Shift = new(0, JumpHeight * MathF.Abs(MathF.Sin(time))), Ease.Linear).InRealTime();
        return Progress.DriveOff();
    }

    protected override void Arrange()
    {
        var layout = HasHelper ? WithHelper : WithoutHelper;
        _helper.Object.Active = HasHelper;
        Progress.Arrange(isNarrow: !HasHelper);
        Fit(layout.SheetWidth);
        Board.Arrange(layout.Board);
        _expendables.At(layout.Items.X, layout.Items.Y);
        _expendableMode.Around(layout.SelectedItem.X, layout.SelectedItem.Y);
        _expendableMode.Object.Scale = new(layout.SelectedItemScale);
    }

    /// <summary>Where the parts of the screen are on the sheet, in UI units. <c>SelectedItem</c> is the centre of the bar that describes that item.</summary>
    sealed record Layout(float SheetWidth, RectF Board, Vector2 Items, Vector2 SelectedItem, float SelectedItemScale);
}

namespace Corvane.Gui.Games;

/// <summary>Asks the player whether to leave a round, and shows which tiles the player still has to collect. The result is true if the player leaves.</summary>
public class BlastCompleteScreen : UIScreen<bool>, IScreenSetup<BlastLevel>, IBlastLevelProvider
{
    protected const float Width = 592, Inner = Width - 28;

    const float Height = 886, TruckTop = 146;

    static readonly Lkey Header = "Leave the round?", Desc = "The gloves for it are used up. This is still to be sorted:";
    static readonly Lkey Leave = "Leave", Stay = "I'll stay";

    readonly Popup _popup = new("", Width, Height);
    readonly float _truckSize;
    GoalTruck? _truck;

    public BlastCompleteScreen() : this(.64f) { }

    /// <param name="truckSize">The scale of the truck. A smaller truck leaves room for more information above the buttons.</param>
    protected BlastCompleteScreen(float truckSize)
    {
        _truckSize = truckSize;
        _popup.Board.Localized(Header);
        _popup.Closing = Close;
        LeaveButton.Clicked = () => CloseWithResult(true);
        StayButton.Clicked = Close;
        _popup.Content.Add(
            Lettering.Sentence("", 30).Localized(Desc).Centred().At(36, 50, Inner - 72, 90),
            LeaveButton.At(36, 712, 226, 112), StayButton.At(284, 712, Inner - 320, 112));
        Children = [_popup];
    }

    protected Panel Content => _popup.Content;

    /// <summary>The number of the round, shown on the truck's number plate.</summary>
    protected virtual int Round => Blast.InstanceReadonly.plays + 1;

    public BlastLevel? Level { get; private set; }

    public BlockButton LeaveButton { get; } = new BlockButton(Tone.Milk, radius: 28) { FontSize = 38 }.Localized(Leave);

    public BlockButton StayButton { get; } = new BlockButton(Tone.Leaf, radius: 28) { FontSize = 42 }.Localized(Stay);

    public Task Setup(BlastLevel level)
    {
        Level = level;
        _truck.DestroyObject();
        _truck = BlastProgressView.CreateTruck(level, Round, BlastProgressView.Type.Progress);
        _truck.Object.Scale = new(_truckSize);
        Content.Add(_truck.Around(Inner / 2, TruckTop + _truck.Rect.Size.Y * _truckSize / 2));
        return Task.CompletedTask;
    }
}

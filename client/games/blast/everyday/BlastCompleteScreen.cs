namespace Corvane.Gui.Games;

/// <summary>Asks the player whether to leave a round, and shows which tiles the player still has to collect. The result is true if the player leaves.</summary>
public class BlastCompleteScreen : PopupScreen, IScreenSetup<BlastLevel>, IBlastLevelProvider
{
    /// <summary>The width of the text and of the buttons, in UI units.</summary>
    protected const float ContentWidth = 492;

    static readonly Lkey Header = "Leave the round?", Leave = "Leave", Stay = "I'll stay";
    static readonly Lkey Desc = "The gloves for it are used up. This is still to be sorted:";

    readonly float _truckSize;
    GoalTruck? _truck;

    public BlastCompleteScreen() : this(.64f) { }

    /// <param name="truckSize">The scale of the truck. A smaller truck leaves room for more information above the buttons.</param>
    protected BlastCompleteScreen(float truckSize) : base(Header, 592, 886)
    {
        _truckSize = truckSize;
        LeaveButton.Clicked = () => CloseWithResult(true);
        StayButton.Clicked = Close;
        Content.Add(
            Lettering.Sentence("", 30).Localized(Desc).Centred().Sized(ContentWidth, 90).In(Anchor.Top, new(0, 50, 0, 0)),
            new Row { Gap = 22, Children = [LeaveButton.Sized(226, 112), StayButton.Sized(244, 112)] }.In(Anchor.Bottom, new(0, 0, 0, 22)));
    }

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
        Content.Add(_truck.In(Anchor.Top, new(0, 146, 0, 0)));
        return Task.CompletedTask;
    }
}

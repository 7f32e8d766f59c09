namespace Corvane.Gui.Story;

/// <summary>The card of an action that costs lamp oil. If a required building or district is missing, the card shows it instead of the cost.</summary>
public sealed class DefaultActionViewState : TaleActionViewState
{
    readonly bool _lastActionState;
    readonly SimpleList _needs = new() { prefab = () => new TaleCostView(), With = [new Row { Gap = 14, Align = new(0, .5f) }] };

    /// <param name="lastActionState">Whether the tale ends with this action. The card then has a different colour.</param>
    public DefaultActionViewState(TaleScreen screen, bool lastActionState)
        : base(screen, lastActionState ? new(Color.Hex(0xE6F3FB), Palette.White, Tone.Sky.Face, Palette.Cocoa) : Palette.Card)
    {
        _lastActionState = lastActionState;
        showButton = new BlockButton(Tone.Sky)
        {
            FontSize = 38,
            Clicked = () => Screen.ShowNeedCityItem((DefaultTaleActionData)Data).Forget()
        }.Localized(GlobalKeys.Show);
        this.Add(_needs);
        AddButton(showButton);
    }

    public override TaleActionView.StateType Type => _lastActionState ? TaleActionView.StateType.LastDefault : TaleActionView.StateType.Default;

    public BlockButton showButton { get; }

    protected override void Arrange(TaleCardLayout layout)
    {
        base.Arrange(layout);
        PlaceCost(_needs, layout);
    }

    public override void SetData(TaleActionData data)
    {
        base.SetData(data);
        bool isDone = Progress is not { Completed: false };
        var requirement = isDone ? null : data.GetRequirement();
        showButton.Object.Active = requirement != null;
        completeButton.Object.Active = !isDone && requirement == null;
        costList.Object.Active = !isDone && requirement == null;
        _needs.SetData(requirement?.Take(1));
    }
}

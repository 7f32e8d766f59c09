namespace Corvane.Gui.Story;

/// <summary>The card of an action that costs lamp oil. If a required building or district is missing, the card shows it instead of the cost.</summary>
public sealed class DefaultActionViewState : TaleActionViewState
{
    readonly bool _lastActionState;

    /// <param name="lastActionState">Whether the tale ends with this action. The card then has a different colour.</param>
    public DefaultActionViewState(TaleScreen screen, bool lastActionState)
        : base(screen, lastActionState ? new(Color.Hex(0xE6F3FB), Palette.White, Tone.Sky.Face, Palette.Cocoa) : Palette.Card)
    {
        _lastActionState = lastActionState;
        showButton = new BlockButton(Tone.Sky) { Clicked = () => Screen.ShowNeedCityItem((DefaultTaleActionData)Data).Forget() }.Localized(GlobalKeys.Show);
        AddButton(showButton);
    }

    public override TaleActionView.StateType Type => _lastActionState ? TaleActionView.StateType.LastDefault : TaleActionView.StateType.Default;

    public BlockButton showButton { get; }

    public override void SetData(TaleActionData data)
    {
        base.SetData(data);
        bool isDone = Progress is not { Completed: false };
        var requirement = isDone ? null : data.GetRequirement();
        ShowButton(isDone ? null : requirement != null ? showButton : completeButton);
        costList.Object.Active = !isDone;
        if (requirement != null)
            // Replaces the cost, which the base class has shown.
            costList.SetData(requirement.Take(1));
    }
}

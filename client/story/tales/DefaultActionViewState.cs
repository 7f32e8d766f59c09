namespace Corvane.Gui.Story;

/// <summary>The card of an action that costs lamp oil. If a required building or district is missing, the card shows it instead of the cost.</summary>
public sealed class DefaultActionViewState : TaleActionViewState
{
    /// <param name="lastActionState">Whether the tale ends with this action. The card then has a different colour.</param>
    public DefaultActionViewState(TaleScreen screen, bool lastActionState)
        : base(screen, lastActionState ? new(Color.Hex(0xE6F3FB), Palette.White, Tone.Sky.Face, Palette.Cocoa) : Palette.Card)
    {
        Type = lastActionState ? TaleActionView.StateType.LastDefault : TaleActionView.StateType.Default;
        showButton = new BlockButton(Tone.Sky) { Clicked = () => Screen.ShowNeedCityItem((DefaultTaleActionData)Data).Forget() }.Localized(GlobalKeys.Show);
        AddButton(showButton);
    }

    public override TaleActionView.StateType Type { get; }

    /// <summary>The button that takes the player to the missing building or district.</summary>
    public BlockButton showButton { get; }

    protected override void SetCost()
    {
        var missing = Data.GetRequirement();
        // If there are several requirements, only the first is shown. The next one appears when it is met.
        if (missing == null)
            base.SetCost();
        else
            costList.SetData(missing.Take(1));
        // The card of a completed action stays until its letters have flown to the inscription. If the tale has ended, there is no progress.
        bool isDone = Progress is null or { Completed: true };
        costList.Object.Active = !isDone;
        var button = missing == null ? completeButton : showButton;
        ShowButton(isDone ? null : button);
    }
}

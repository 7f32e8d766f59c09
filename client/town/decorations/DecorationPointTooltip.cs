using Corvane.Gui.World;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>Marks a free lot for a decoration with one of three buttons, which all open the offer to build it.</summary>
/// <remarks>The mark appears while the player can build the decoration and pay for it, and on every free lot while another one is offered.</remarks>
public sealed class DecorationPointTooltip : EntityTooltipBase
{
    readonly RoundButton _enoughState, _unlockedState, _lockedState;

    public DecorationPointTooltip() =>
        Children = [_enoughState = CreateButton(Tone.Leaf), _unlockedState = CreateButton(Tone.Milk), _lockedState = CreateButton(Tone.Off, glyph: "lock")];

    public override bool DestroyOnClose => true;

    /// <summary>Marks all free lots when a decoration is offered. Its own lot has no mark, because the offer is there.</summary>
    public static void ShowPoints(CityDecorationBehaviour active)
    {
        foreach (var other in active.AllDecorations.Where(decoration => decoration != active))
            other.ShowPoint();
    }

    /// <summary>Removes the marks of <see cref="ShowPoints"/> in the next frame, unless another decoration is offered by then.</summary>
    /// <param name="active">The decoration that was offered. The mark of its own lot is updated as soon as the offer has faded out.</param>
    public static void HidePoints(CityDecorationBehaviour active) => VornSchedule.Instance.ScheduleNextFrame(() =>
    {
        if (active.IsDestroyed || active.IsAnyOffered)
            return;
        foreach (var other in active.AllDecorations.Where(decoration => decoration != active))
            other.HidePoint();
    });

    public override Task Show(EntityBehaviour entity)
    {
        var showing = base.Show(entity);
        UpdateState();
        return showing;
    }

    /// <summary>Shows a lock if a requirement is unmet. Otherwise shows a green button if the player can pay, or a white one if not.</summary>
    public void UpdateState()
    {
        if (entityBehaviour.Alive() is not CityDecorationBehaviour decoration)
            return;
        bool isLocked = decoration.AnyRequirements;
        bool canPay = !isLocked && Inventory.InstanceReadonly.Enough(decoration.slotData.cost);
        _lockedState.Object.Active = isLocked;
        _enoughState.Object.Active = canPay;
        _unlockedState.Object.Active = !isLocked && !canPay;
    }

    RoundButton CreateButton(Tone tone, string glyph = "add") =>
        new(tone, glyph, 34) { Clicked = () => entityBehaviour.Alive()?.Tap(), Rect = { Anchor = Anchor.Center with { Pivot = new(.5f, 0) } } };
}

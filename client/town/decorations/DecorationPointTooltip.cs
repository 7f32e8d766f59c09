using Corvane.Gui.World;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>Marks a free lot for a decoration. The mark is green if the player can pay for it, white if not, and a lock if a requirement is unmet.</summary>
public sealed class DecorationPointTooltip : EntityTooltipBase
{
    readonly RoundButton _enoughState, _unlockedState, _lockedState;

    public DecorationPointTooltip() =>
        Children = [_enoughState = Point(Tone.Leaf, "add"), _unlockedState = Point(Tone.Milk, "add"), _lockedState = Point(Tone.Off, "lock")];

    public override bool DestroyOnClose => true;

    /// <summary>Marks the free lots for decorations, except the active one, which has a tooltip that offers to build its decoration.</summary>
    public static void ShowPoints(CityDecorationBehaviour active)
    {
        foreach (var decoration in active.AllDecorations)
            decoration.ShowPoint(active);
    }

    /// <summary>Removes the marks of <see cref="ShowPoints"/> in the next frame, unless the tooltip of another decoration has opened by then.</summary>
    public static void HidePoints(CityDecorationBehaviour active) => VornSchedule.Instance.ScheduleNextFrame(() =>
    {
        if (active.IsDestroyed || active.IsAnyOffered)
            return;
        foreach (var decoration in active.AllDecorations)
            decoration.HidePoint(active);
    });

    public override Task Show(EntityBehaviour entity)
    {
        var showing = base.Show(entity);
        UpdateState();
        return showing;
    }

    /// <summary>Shows whether the decoration can be built, and whether the player can pay for it.</summary>
    public void UpdateState()
    {
        if (entityBehaviour.Alive() is not CityDecorationBehaviour decoration)
            return;
        bool isLocked = decoration.AnyRequirements, isEnough = !isLocked && Inventory.InstanceReadonly.Enough(decoration.slotData.cost);
        _lockedState.Object.Active = isLocked;
        _enoughState.Object.Active = isEnough;
        _unlockedState.Object.Active = !isLocked && !isEnough;
    }

    RoundButton Point(Tone tone, string glyph) =>
        new(tone, glyph, 34) { Clicked = () => entityBehaviour.Alive()?.Tap(), Rect = { Anchor = Anchor.Center with { Pivot = new(.5f, 0) } } };
}

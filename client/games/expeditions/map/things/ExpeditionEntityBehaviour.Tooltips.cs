namespace Corvane.Games;

// Marks the entity while ExpeditionSceneGoalHint leads the player to it.
public abstract partial class ExpeditionEntityBehaviour
{
    ExpeditionHintTooltip? _hintTooltip;

    /// <summary>Whether the entity has a tooltip of its own, which <see cref="ShowInteractionTooltip"/> shows.</summary>
    protected virtual bool HasInteractionTooltip => false;

    /// <summary>Shows a tooltip above the entity, so that the player finds it on the map.</summary>
    /// <param name="canShowHint">Whether to show an <see cref="ExpeditionHintTooltip"/> if the entity has no tooltip of its own or is under clouds.</param>
    public async Task ShowTooltip(bool canShowHint)
    {
        if (Object.IsLive && IsDiscovered && HasInteractionTooltip)
            await ShowInteractionTooltip();
        else if (canShowHint)
            await ShowHint();
    }

    /// <summary>Closes the hint that <see cref="ShowTooltip"/> has opened. Obstacles also close their own tooltip. Buildings keep theirs open.</summary>
    public virtual void CloseTooltip()
    {
        _hintTooltip?.Close();
        View.Alive()?.Object.Active = true;
        Object.Active = HasVisibleModel && Spawned;
    }

    protected virtual Task ShowInteractionTooltip() => Task.CompletedTask;

    async Task ShowHint()
    {
        // Under thick clouds, only the model stays hidden, so that the hint above it is visible.
        View.Alive()?.Object.Active = HasVisibleModel;
        Object.Active = true;
        _hintTooltip ??= ui.AddUI(new ExpeditionHintTooltip(), height: 0);
        if (!_hintTooltip.Shown)
            await _hintTooltip.Show(this);
    }
}

namespace Corvane.Games;

// Marks the entity for a hint, which leads the player to it (ExpeditionSceneGoalHint).
public abstract partial class ExpeditionEntityBehaviour
{
    ExpeditionHintTooltip? _hintTooltip;

    /// <summary>Whether the entity has its own tooltip. If not, hints mark the entity with an <see cref="ExpeditionHintTooltip"/>.</summary>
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

    /// <summary>Closes what <see cref="ShowTooltip"/> has opened. The tooltip of a building stays, because it always shows the work there.</summary>
    public virtual void CloseTooltip()
    {
        if (_hintTooltip is { Shown: true })
            _hintTooltip.Close();
        // Under thick clouds, the whole entity is hidden again.
        View.Alive()?.Object.Active = true;
        Object.Active = HasVisibleModel && Spawned;
    }

    protected virtual Task ShowInteractionTooltip() => Task.CompletedTask;

    async Task ShowHint()
    {
        // The tooltip is only visible above an active entity. So under thick clouds, only the model stays hidden.
        View.Alive()?.Object.Active = HasVisibleModel;
        Object.Active = true;
        _hintTooltip ??= ui.AddUI(new ExpeditionHintTooltip(), 0);
        if (!_hintTooltip.Shown)
            await _hintTooltip.Show(this);
    }
}

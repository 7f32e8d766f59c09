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

    /// <summary>Closes what <see cref="ShowTooltip"/> has opened. Obstacles close their own tooltip, too. That of a building stays open.</summary>
    public virtual void CloseTooltip()
    {
        _hintTooltip?.Close();
        UpdateVisibility(isMarked: false);
    }

    protected virtual Task ShowInteractionTooltip() => Task.CompletedTask;

    async Task ShowHint()
    {
        UpdateVisibility(isMarked: true);
        _hintTooltip ??= ui.AddUI(new ExpeditionHintTooltip(), height: 0);
        if (!_hintTooltip.Shown)
            await _hintTooltip.Show(this);
    }

    /// <summary>Hides the entity if it is under thick clouds. While it is marked, hides only its model, so that the mark stays visible.</summary>
    void UpdateVisibility(bool isMarked)
    {
        View.Alive()?.Object.Active = !isMarked || HasVisibleModel;
        Object.Active = isMarked || (HasVisibleModel && Spawned);
    }
}

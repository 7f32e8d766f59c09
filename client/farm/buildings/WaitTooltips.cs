using Corvane.Gui.Town;
using Corvane.Gui.World;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>Over work on the farm: how long it still takes, and then that it is done. The way to end the wait takes its place for a while.</summary>
sealed class WaitTooltips(EntityBehaviour entity)
{
    BuildEntityTooltip? _tooltip;

    public bool IsTimerActive => _tooltip.Alive()?.IsTimerActive == true;

    /// <param name="height">In units of the world, above the entity's place.</param>
    /// <param name="end">When the work will be done.</param>
    /// <param name="duration">How long it takes in all.</param>
    /// <param name="onComplete">Called when the time is up, if it isn't yet.</param>
    public void Show(float height, Timestamp end, Duration duration, Action? onComplete = null)
    {
        // Else it would be called again and again.
        if (end.Passed)
            onComplete = null;
        if (_tooltip.Alive() is { } shown)
        {
            shown.StartTimer(end, duration, onComplete);
            return;
        }
        _tooltip = entity.ui.AddUI(new BuildEntityTooltip(), height);
        _tooltip.Show(entity, end, duration, [], onComplete).Forget();
    }

    /// <summary>Somebody has paid for the rest.</summary>
    public void Complete() => _tooltip.Alive()?.StopTimer();

    public void Close()
    {
        _tooltip.Alive()?.Close();
        _tooltip = null;
    }

    public void HideWhileOpen(SpeedupTooltip other)
    {
        _tooltip.Alive()?.Object.Active = false;
        other.OnClosed += OnSpeedupTooltipClosed;
    }

    void OnSpeedupTooltipClosed() => _tooltip.Alive()?.Object.Active = true;
}

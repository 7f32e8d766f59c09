using Corvane.Gui.Town;
using Corvane.Gui.World;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>Shows a countdown above a construction, and a sign when the time is over. Hides both while the tooltip with the speed-up button is open.</summary>
sealed class ConstructionTooltip(EntityBehaviour entity)
{
    BuildEntityTooltip? _tooltip;

    public bool IsTimerActive => _tooltip.Alive()?.IsTimerActive == true;

    /// <param name="height">The height above the entity's position, in world units.</param>
    /// <param name="onComplete">Called when the countdown ends. Not called if <paramref name="end"/> is already in the past.</param>
    public void Show(float height, Timestamp end, Duration duration, Action? onComplete = null)
    {
        // The callback usually calls this method again. If the time is already over, these calls would never end.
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

    /// <summary>Ends the countdown early, because the player has paid for that.</summary>
    public void Complete() => _tooltip.Alive()?.StopTimer();

    public void Close() => Utils.Take(ref _tooltip).Alive()?.Close();

    public void HideWhileOpen(SpeedupTooltip other)
    {
        _tooltip.Alive()?.Object.Active = false;
        other.OnClosed += OnSpeedupTooltipClosed;
    }

    void OnSpeedupTooltipClosed() => _tooltip.Alive()?.Object.Active = true;
}

using Corvane.Gui.World;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>The sign of a construction site or an empty lot.</summary>
/// <remarks>
/// During construction, it shows the remaining time, and then whether the player has the items for finishing the building, which
/// <see cref="CheckCost"/> updates. On an empty lot, it shows what kind of building fits there, which <see cref="UpdateState"/> updates.
/// </remarks>
public sealed class BuildEntityTooltip : PinTooltip
{
    readonly Bar _bar = new(Tone.Honey, 40) { Rect = { Size = new(196, 40) } };
    readonly UIComponent _hammer = Icons.Inline("hammer", 84);

    /// <summary>The countdown of a construction site. Otherwise, the pin is visible in its place.</summary>
    readonly Bubble _site;

    readonly DisplayTimer _timer;
    ItemStack[] _finishCost = [];
    Action? _onComplete;

    public BuildEntityTooltip() : base("hammer")
    {
        _timer = new() { progressBar = new(_bar, ProgressBarFormat.Countdown), onTimer = StopTimer };
        var row = new Panel { With = [new Row { Gap = 10, Align = new(.5f) }], Children = [_hammer, _bar] };
        _site = new(row)
        {
            Padding = new(18, 18, 24, 16),
            TailLength = 26,
            With = [_timer],
            Rect = { Anchor = Anchor.Center with { Pivot = new(.5f, 0) }, Position = new(0, 26) }
        };
        Children = [_site];
    }

    public bool IsTimerActive => _timer.IsActive;

    /// <param name="entity">The building or decoration.</param>
    /// <param name="end">The time at which construction ends, or <see cref="Timestamp.Null"/> if it hasn't started.</param>
    /// <param name="duration">The total duration of the construction.</param>
    /// <param name="finishCost">The price for finishing the construction.</param>
    /// <param name="onComplete">Called once, when the time is up or the player has paid to skip it.</param>
    public Task Show(EntityBehaviour entity, Timestamp end, Duration duration, ItemStack[] finishCost, Action? onComplete)
    {
        _finishCost = finishCost;
        var showing = Show(entity);
        if (end.IsNull)
        {
            _site.Object.Active = false;
            // Empty lots for decorations have no pin, because they have marks of their own.
            Pin.Object.Active = entity is CityBuildingBehaviour;
            UpdateState();
        }
        else
            StartTimer(end, duration, onComplete);
        return showing;
    }

    /// <summary>Starts the countdown. If its end is already in the past, calls <paramref name="onComplete"/> at once.</summary>
    public void StartTimer(Timestamp end, Duration duration, Action? onComplete)
    {
        _onComplete = onComplete;
        if (end.Passed)
        {
            StopTimer();
            return;
        }
        _site.Object.Active = true;
        Pin.Object.Active = false;
        _timer.range = TimeRange.FromEnd(end, duration);
    }

    /// <summary>Plays the hammer animation. Called when construction starts.</summary>
    public void PlayHammer()
    {
        const int Strokes = 3;
        _hammer.Animate(0, Strokes, .3f * Strokes, stroke => _hammer.Object.Angles = new(0, 0, 42 * MathF.Sin(stroke % 1 * MathF.PI)), Ease.Linear);
    }

    /// <summary>Ends the countdown, because the time is up or the player has paid to skip it.</summary>
    public void StopTimer()
    {
        _timer.Stop();
        var onComplete = _onComplete;
        _onComplete = null;
        onComplete?.Invoke();
        _site.Object.Active = false;
        CheckCost();
    }

    /// <summary>Shows the pin of a construction site whose time is up: whether the player has the items for finishing it.</summary>
    public void CheckCost()
    {
        Pin.Object.Active = true;
        Pin.Icon = "hammer";
        if (Inventory.InstanceReadonly.Enough(_finishCost))
            Pin.IsReady = true;
        else
            Pin.Show(Pin.State.Lacking);
    }

    /// <summary>Shows the pin of an empty lot: what kind of building fits there, and whether it can be built now. Hides it if the level is too low.</summary>
    public void UpdateState()
    {
        if (entityBehaviour is not CityBuildingBehaviour { upgradeInProgress: false } building)
            return;
        var missing = building.Missing;
        Pin.Object.Active = missing?.GetRequirementByType(Requirement.Type.Level) is null;
        Pin.Icon = building.slotData.IsLivingHouse ? "population" : building.slotData.IsInfrastructure ? "prosperity" : "hammer";
        if (missing is null)
            Pin.Show(Pin.State.Ready, ("add", Tone.Leaf));
        else
            Pin.Show(Pin.State.Waiting, ("lock", Tone.Off));
    }
}

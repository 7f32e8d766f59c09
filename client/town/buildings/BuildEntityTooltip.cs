using Corvane.Gui.World;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>The sign of a construction site or an empty lot.</summary>
/// <remarks>
/// A construction site first has a countdown, and then a pin that shows whether the player has the items for finishing the building. An empty lot has
/// a pin with the kind of building that fits there.
/// </remarks>
public sealed class BuildEntityTooltip : PinTooltip
{
    readonly Bar _bar = new(Tone.Honey, 40) { Rect = { Size = new(196, 40) } };
    readonly UIComponent _hammer = Icons.Inline("hammer", 84);

    /// <summary>The countdown. Either this or the pin is visible.</summary>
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

    /// <param name="entity">A building, a decoration, or land that is being cleared.</param>
    /// <param name="end">The time at which construction ends. <see cref="Timestamp.Null"/> for an empty lot, which must be one for a town building.</param>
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
        _site.Object.Active = false;
        CheckCost();
        Utils.Take(ref _onComplete)?.Invoke();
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

    /// <summary>Updates the pin of a building in the town after a change of the player's items, level or town. Does nothing during the countdown.</summary>
    /// <remarks>An empty lot shows what kind of building fits there, and whether it can be built now. It has no pin if the player's level is too low.</remarks>
    public void UpdateState()
    {
        if (entityBehaviour is not CityBuildingBehaviour building)
            return;
        if (building.CanFinishBuild)
            CheckCost();
        if (building.upgradeInProgress)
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

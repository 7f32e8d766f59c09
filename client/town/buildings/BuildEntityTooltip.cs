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
    readonly UIComponent _hammer = Icons.Inline("hammer", 84);

    /// <summary>The countdown, which replaces the pin as long as the construction takes.</summary>
    readonly Bubble _countdown;

    readonly DisplayTimer _timer;
    ItemStack[] _finishCost = [];
    Action? _onComplete;

    public BuildEntityTooltip() : base("hammer")
    {
        var bar = new Bar(Tone.Honey, 40).Sized(196, 40);
        _timer = new() { progressBar = new(bar, ProgressBarFormat.Countdown), onTimer = StopTimer };
        var row = new Row { Gap = 10, Align = new(.5f), Children = [_hammer, bar] };
        _countdown = new Bubble(row) { Padding = new(18, 18, 24, 16), TailLength = 26, With = [_timer], Object = { Active = false } }.OverCenter();
        Children = [_countdown];
    }

    public bool IsTimerActive => _timer.IsActive;

    /// <summary>Shows the countdown and then the pin of a construction site, or immediately the pin of an empty lot.</summary>
    /// <param name="entity">A building, a decoration, or land that is being cleared.</param>
    /// <param name="end">The time at which construction ends, or <see cref="Timestamp.Null"/> for the empty lot of a building in the town.</param>
    /// <param name="duration">The total duration of the construction.</param>
    /// <param name="finishCost">The price for finishing the construction.</param>
    /// <param name="onComplete">Called once, when the time is up or the player has paid to skip it.</param>
    public Task Show(EntityBehaviour entity, Timestamp end, Duration duration, ItemStack[] finishCost, Action? onComplete)
    {
        _finishCost = finishCost;
        var showing = Show(entity);
        if (end.IsNull)
            UpdateState();
        else
            StartTimer(end, duration, onComplete);
        return showing;
    }

    /// <summary>Starts the countdown. If its end is already in the past, shows the pin instead and calls <paramref name="onComplete"/> at once.</summary>
    public void StartTimer(Timestamp end, Duration duration, Action? onComplete)
    {
        _onComplete = onComplete;
        if (end.Passed)
        {
            StopTimer();
            return;
        }
        _countdown.Object.Active = true;
        Pin.Object.Active = false;
        _timer.range = TimeRange.FromEnd(end, duration);
    }

    /// <summary>Plays the hammer animation. Called when construction starts.</summary>
    public void PlayHammer()
    {
        const int Strokes = 3;
        _hammer.Animate(0, Strokes, .3f * Strokes, stroke => _hammer.Object.Angles = new(0, 0, 42 * MathF.Sin(stroke % 1 * MathF.PI)), Ease.Linear);
    }

    /// <summary>Replaces the countdown with the pin, and calls the callback. The time is up, or the player has paid to skip it.</summary>
    public void StopTimer()
    {
        _timer.Stop();
        _countdown.Object.Active = false;
        CheckCost();
        Utils.Take(ref _onComplete)?.Invoke();
    }

    /// <summary>Shows the pin of a construction site whose time is up: whether the player has the items for finishing it.</summary>
    public void CheckCost()
    {
        Pin.Object.Active = true;
        Pin.Icon = "hammer";
        if (Inventory.InstanceReadonly.Enough(_finishCost))
            Pin.SetReady(true);
        else
            Pin.Show(Pin.State.Lacking);
    }

    /// <summary>Updates the pin of a building in the town after a change of the player's items, level or town. Does nothing during the countdown.</summary>
    public void UpdateState()
    {
        if (entityBehaviour is not CityBuildingBehaviour building)
            return;
        if (!building.upgradeInProgress)
            ShowLot(building);
        else if (building.CanFinishBuild)
            CheckCost();
    }

    /// <summary>Shows what kind of building fits on the empty lot, and whether it can be built now. Hides the pin if the player's level is too low.</summary>
    void ShowLot(CityBuildingBehaviour building)
    {
        var missing = building.Missing;
        Pin.Object.Active = missing?.GetRequirementByType(Requirement.Type.Level) is null;
        Pin.Icon = building.slotData.IsLivingHouse ? "population" : building.slotData.IsInfrastructure ? "prosperity" : "hammer";
        if (missing is null)
            Pin.Show(Pin.State.Ready, ("add", Tone.Leaf));
        else
            Pin.Show(Pin.State.Waiting, ("lock", Tone.Off));
    }
}

using Corvane.Gui.World;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>The sign of a construction site: a countdown, and later a pin that shows whether the player has the items for finishing the building.</summary>
/// <remarks>Empty lots of buildings in the town have it, too. There, it is always a pin, which shows what kind of building fits.</remarks>
public sealed class BuildEntityTooltip : PinTooltip
{
    readonly ConstructionBubble _countdown = new() { Object = { Active = false } };

    /// <summary>The timer of the countdown. It is a component of the countdown's object, so it only runs while that is active.</summary>
    readonly DisplayTimer _timer;
    ItemStack[] _finishCost = [];
    Action? _onComplete;

    public BuildEntityTooltip() : base("hammer")
    {
        _timer = new() { progressBar = new(_countdown.Bar, ProgressBarFormat.Countdown), onTimer = StopTimer };
        _countdown.Object.Add(_timer);
        Children = [_countdown.OverCenter()];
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
        // First, because the pin depends on the entity.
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
    public void PlayHammer() => _countdown.Strike();

    /// <summary>Replaces the countdown with the pin, and calls the callback. The time is up, or the player has paid to skip it.</summary>
    public void StopTimer()
    {
        _timer.Stop();
        _countdown.Object.Active = false;
        CheckCost();
        // Last, because the callback can call StartTimer again.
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
        Pin.Icon = building.slotData switch
        {
            { IsLivingHouse: true } => "population",
            { IsInfrastructure: true } => "prosperity",
            _ => "hammer",
        };
        if (missing is null)
            Pin.Show(Pin.State.Ready, ("add", Tone.Leaf));
        else
            Pin.Show(Pin.State.Waiting, ("lock", Tone.Off));
    }
}

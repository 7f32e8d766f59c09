using Corvane.Gui.World;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>
/// Over something that is being built, how long that still takes, and then whether the player has what its end costs.
/// Over an empty lot, what may be built there.
/// </summary>
public sealed class BuildEntityTooltip : PinTooltip
{
    readonly Bar _bar = new(Tone.Honey, 40) { Rect = { Size = new(196, 40) } };
    readonly UIComponent _hammer = Icons.Inline("hammer", 84);
    readonly Bubble _site;
    readonly DisplayTimer _timer;
    ItemStack[] _finishCost = [];
    Action? _onComplete;

    public BuildEntityTooltip() : base("hammer")
    {
        _timer = new() { progressBar = new(_bar, ProgressBarFormat.Countdown), onTimer = StopTimer };
        var row = new Panel { With = [new Row { Gap = 10, Align = new(.5f) }], Children = [_hammer, _bar] };
        _site = new(row) { Padding = new(18, 18, 24, 16), TailLength = 26, With = [_timer], Rect = { Anchor = Anchor.Center with { Pivot = new(.5f, 0) }, Position = new(0, 26) } };
        Children = [_site];
    }

    public bool IsTimerActive => _timer.IsActive;

    /// <param name="entity">What is being built.</param>
    /// <param name="end">When it will be done; null while nothing is being built.</param>
    /// <param name="duration">How long it takes in all.</param>
    /// <param name="finishCost">What its end will cost.</param>
    /// <param name="onComplete">Called once, when the time is up.</param>
    public Task Show(EntityBehaviour entity, Timestamp end, Duration duration, ItemStack[] finishCost, Action? onComplete)
    {
        _finishCost = finishCost;
        var showing = Show(entity);
        if (end.IsNull)
            UpdateView(isCounting: false);
        else
            StartTimer(end, duration, onComplete);
        return showing;
    }

    public void StartTimer(Timestamp end, Duration duration, Action? onComplete)
    {
        _onComplete = onComplete;
        if (end.Passed)
        {
            StopTimer();
            return;
        }
        UpdateView(isCounting: true);
        _timer.range = TimeRange.FromEnd(end, duration);
    }

    /// <summary>The work begins.</summary>
    public void Knock()
    {
        const int Strokes = 3;
        _hammer.Animate(0, Strokes, .3f * Strokes, stroke => _hammer.Object.Angles = new(0, 0, 42 * MathF.Sin(stroke % 1 * MathF.PI)), Ease.Linear);
    }

    /// <summary>The time is up, or was paid for.</summary>
    public void StopTimer()
    {
        _timer.Stop();
        var onComplete = _onComplete;
        _onComplete = null;
        onComplete?.Invoke();
        UpdateView(isCounting: false);
        CheckCost();
    }

    /// <summary>The player may have got what was missing.</summary>
    public void CheckCost()
    {
        Pin.Object.Active = true;
        Pin.Icon = "hammer";
        if (Inventory.InstanceReadonly.Enough(_finishCost))
            Pin.IsReady = true;
        else
            Pin.Show(Pin.State.Lacking);
    }

    /// <summary>Of an empty lot: what kind of building it is for, and whether the player may build it. For what only a higher level allows there is no sign.</summary>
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

    void UpdateView(bool isCounting)
    {
        _site.Object.Active = isCounting;
        Pin.Object.Active = !isCounting && entityBehaviour is CityBuildingBehaviour;
        if (!isCounting)
            UpdateState();
    }
}

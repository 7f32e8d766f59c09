using Corvane.Farm;

namespace Corvane.Gui.Farm;

/// <summary>The panel for fields. It offers seeds for empty fields, a sickle for ripe ones, and compost for growing ones.</summary>
public sealed class FarmScreen : WorldToolScreen<FarmEntityBehaviour>
{
    static readonly Lkey Fields = "Fields";

    State _toolState;
    Timer? _speedupTimer;

    /// <summary>What the tools in the panel do: sow, harvest, or speed up the growth.</summary>
    public enum State
    {
        Start = 0,
        Collect = 1,
        Speedup = 2,
    }

    public override bool Releasable => false;

    public override ScreenType screenType => ScreenType.Field;

    protected override LString Header => Fields;

    protected override bool WorksOnPress => _toolState != State.Speedup;

    public override void ChangeEntity(FarmEntityBehaviour field)
    {
        base.ChangeEntity(field);
        field.OnTapSound();
    }

    /// <summary>Adapts the panel to the state of the selected field, and shows the remaining time above a growing one.</summary>
    /// <remarks>Does nothing while a tool is in use.</remarks>
    /// <param name="refresh">Whether to update the tiles of the tools, too. Not necessary if the caller does that afterwards.</param>
    public void UpdateState(bool refresh)
    {
        if (DragActive)
            return;
        _speedupTimer?.Stop();
        _toolState = Entity.Recipes switch
        {
            { CanStart: true } => State.Start,
            { Finished: true } => State.Collect,
            _ => State.Speedup,
        };
        if (_toolState == State.Speedup)
        {
            Entity.ShowTooltip();
            _speedupTimer = Timer.SetTimeout(OnSpeedupTimer, Entity.Recipes!.FinishTime);
        }
        else
            Entity.CloseTooltips();
        if (refresh)
            OnRefresh();
    }

    protected internal override Task OnDeactivate(bool pop)
    {
        // Stops the timer last, because the base method can start it again.
        var done = base.OnDeactivate(pop);
        _speedupTimer?.Stop();
        return done;
    }

    protected override void SelectEntity() => UpdateState(refresh: false);

    protected override void DeselectEntity()
    {
        if (!Entity.IsDestroyed)
            Entity.CloseTooltips();
    }

    protected override bool CanSelect(FarmEntityBehaviour field) => field.CanShowScreen;

    protected override void OnRefresh()
    {
        if (Entity.Recipes is not { } host)
            return;
        IFarmProductionTool[]? tools = _toolState switch
        {
            State.Speedup => [new SpeedupProductionTool(host.data.speedupCost, host.data.speedupDuration)],
            State.Collect => host.Finished ? [new CollectItemProductionTool(host.data.collectTool!)] : null,
            _ => host.CanStart ? [.. GetListed(host.data).Select(recipe => new PushItemProductionTool(recipe))] : null,
        };
        // The panel keeps its tools when a field has been sown or harvested, so that the player can continue with other fields.
        if (tools != null)
            SetTools(tools);
    }

    protected override IFarmProductionTool? GetDefaultTool(IReadOnlyList<IFarmProductionTool> tools) =>
        tools.FirstOrDefault(tool => tool.Data is { } crop && crop.fileId == Scene.PlayerMap.LastSown) ?? base.GetDefaultTool(tools);

    protected override void OnChosen(IFarmProductionTool tool)
    {
        if (tool.Data is { } crop)
            Scene.PlayerMap.LastSown = crop.fileId;
    }

    protected override bool IsSelectedDone => _toolState switch
    {
        State.Start => Entity.Recipes is { IsEmpty: false },
        State.Collect => Entity.Recipes is { IsEmpty: true },
        _ => Entity.Recipes is { IsEmpty: false, Finished: false },
    };

    protected override void ContinueOrClose(bool isDone)
    {
        if (_toolState == State.Speedup)
            UpdateState(refresh: true);
        else
            base.ContinueOrClose(isDone);
    }

    void OnSpeedupTimer()
    {
        if (DragActive)
            EndDrag();
        else
            UpdateState(refresh: true);
    }
}

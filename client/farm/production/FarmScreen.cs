using Corvane.Farm;

namespace Corvane.Gui.Farm;

/// <summary>The panel for fields. It offers seeds for empty fields, a sickle for ripe ones, and compost for growing ones.</summary>
/// <remarks>When the player has sown or harvested the selected field, the panel keeps its tools, so that other fields can follow.</remarks>
public sealed class FarmScreen : WorldToolScreen<FarmEntityBehaviour>
{
    static readonly Lkey Fields = "Fields";

    /// <summary>The state that the selected field had when the panel chose its tools. Sowing or harvesting the field doesn't change this.</summary>
    State _toolState;

    /// <summary>Replaces the compost with the sickle as soon as the crop on the selected field is ripe.</summary>
    Timer? _speedupTimer;

    /// <summary>The states of a field, each with its own tools: empty (seeds), ripe (the sickle) and growing (compost).</summary>
    public enum State { Start = 0, Collect = 1, Speedup = 2 }

    /// <summary>False, so that the panel stays in memory. Players open it all the time.</summary>
    public override bool Releasable => false;
    public override ScreenType screenType => ScreenType.Field;
    protected override LString Header => Fields;

    /// <summary>False for compost, because a click on a growing field shows its remaining time.</summary>
    protected override bool WorksOnPress => !OffersCompost;

    /// <summary>False until the selected field is sown or harvested, because the tool is first meant for it. With compost, true while its crop grows.</summary>
    protected override bool CanBeginAnywhere => OffersCompost ? ProductionEntityBehaviour.CanSpeedup(Entity.Recipes) : IsSownOrHarvested;

    bool OffersCompost => _toolState == State.Speedup;

    /// <summary>Whether the player has sown or harvested the selected field since the tools were chosen, so that it is in another state now.</summary>
    bool IsSownOrHarvested => !OffersCompost && _toolState != GetState(Entity.Recipes);

    public override void ChangeEntity(FarmEntityBehaviour field)
    {
        base.ChangeEntity(field);
        field.OnTapSound();
    }

    /// <summary>Adapts the panel to the state of the selected field, and shows how long its crop still grows. Does nothing while a tool is in use.</summary>
    /// <param name="refresh">Whether to show the tools for this state, too. False if <see cref="OnRefresh"/> is called next anyway.</param>
    public void UpdateState(bool refresh)
    {
        if (DragActive)
            return;
        _toolState = GetState(Entity.Recipes);
        if (OffersCompost)
            Entity.ShowTooltip();
        else
            Entity.CloseTooltips();
        Timer.SetTimeout(ref _speedupTimer, OnSpeedupTimer, OffersCompost ? Entity.Recipes!.FinishTime : null);
        if (refresh)
            OnRefresh();
    }

    protected internal override Task OnDeactivate(bool pop)
    {
        // If the player is using compost, this ends the use, which starts the timer again. So the timer is stopped last.
        var done = base.OnDeactivate(pop);
        _speedupTimer?.Stop();
        return done;
    }

    protected override bool CanSelect(FarmEntityBehaviour field) => field.CanShowScreen;
    protected override void SelectEntity() => UpdateState(refresh: false);

    protected override void DeselectEntity()
    {
        base.DeselectEntity();
        if (!Entity.IsDestroyed)
            Entity.CloseTooltips();
    }

    /// <summary>Shows the tools for the selected field, unless the player has just used them there and can go on with other fields.</summary>
    protected override void OnRefresh()
    {
        if (Entity.Recipes is { } host && !IsSownOrHarvested)
            SetTools(GetTools(host.data));
    }

    protected override IFarmProductionTool? GetDefaultTool(IReadOnlyList<IFarmProductionTool> tools) =>
        tools.FirstOrDefault(tool => tool.Data is { } crop && crop.fileId == GameScenePlayerMap.Get()!.LastSown) ?? base.GetDefaultTool(tools);

    protected override void OnChosen(IFarmProductionTool tool)
    {
        if (tool.Data is { } crop)
            GameScenePlayerMap.Get()!.LastSown = crop.fileId;
    }

    /// <summary>After the use of compost, the panel stays open and adapts to the field, which may already be ripe.</summary>
    protected override void ContinueOrClose(bool isDone)
    {
        if (OffersCompost)
            UpdateState(refresh: true);
        else
            base.ContinueOrClose(isDone);
    }

    static State GetState(RecipeHost? field) => field switch
    {
        { CanStart: true } => State.Start,
        { Finished: true } => State.Collect,
        _ => State.Speedup,
    };

    IFarmProductionTool[] GetTools(FarmRecipesData data) => _toolState switch
    {
        State.Start => [.. GetListed(data).Select(recipe => new PushItemProductionTool(recipe))],
        State.Collect => [new CollectItemProductionTool(data.collectTool!)],
        _ => [new SpeedupProductionTool(data.speedupCost, data.speedupDuration)],
    };

    void OnSpeedupTimer()
    {
        // The player may still be holding the compost.
        EndDrag();
        UpdateState(refresh: true);
    }
}
